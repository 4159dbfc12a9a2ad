export interface CrmSdkSettings {
  apiKey: string
  /** The app's URL scheme, so that the SDK accepts links that start with it. */
  scheme: string
  /** Called when the viewer opens a link from the CRM. Returns true if the app opens the link itself. */
  onLink: (url: string) => boolean
}

/** A push of the CRM, as `modules/iterable-delegate` sends it. */
export interface CrmPush {
  title?: string
  body?: string
  data?: Record<string, unknown>
}
