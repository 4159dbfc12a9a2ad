/** The campaign that brought the viewer. */
export interface Attribution {
  network?: string | null
  campaign?: string | null
  adgroup?: string | null
  creative?: string | null
}

export interface AttributionSettings {
  /** Absent without the viewer's consent. */
  userId?: string
  onAttribution: (attribution: Attribution) => void
  onSession: (session: object) => void
  /** A link that the viewer had followed before the app was installed. */
  onDeferredDeeplink: (link: string) => void
  onConversionValue: (value: object) => void
  onEventFailure: (failure: object) => void
}

/** Each is absent where the platform has no such id or doesn't tell it. */
export interface AdvertisingIds {
  adId?: string
  idfa?: string
  idfv?: string
  googleAdId?: string
}
