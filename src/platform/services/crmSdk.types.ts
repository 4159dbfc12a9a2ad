export interface CrmSdkSettings {
  apiKey: string
  /** The app's own, whose links the SDK may open. */
  scheme: string
  /** Asked about each link of the CRM's messages; true when the app opens it itself. */
  onLink: (url: string) => boolean
}

/** A push of the CRM, as its native half hands it over. */
export interface CrmPush {
  title?: string
  body?: string
  data?: Record<string, unknown>
}
