/** The campaign that led to the installation. */
export interface Attribution {
  network?: string | null
  campaign?: string | null
  adgroup?: string | null
  creative?: string | null
}

export interface AttributionSettings {
  /** Undefined without the viewer's consent. */
  userId?: string
  onAttribution: (attribution: Attribution) => void
  onSession: (session: object) => void
  /** Called with a link that the viewer had opened before installing the app. */
  onDeferredDeeplink: (link: string) => void
  onConversionValue: (value: object) => void
  onEventFailure: (failure: object) => void
}

/** An ID is undefined if the platform doesn't have it or doesn't reveal it. */
export interface AdvertisingIds {
  adId?: string
  idfa?: string
  idfv?: string
  googleAdId?: string
}
