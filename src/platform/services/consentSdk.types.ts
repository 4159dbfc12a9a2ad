export type ConsentSettings = {
  /** The server from which the SDK loads the app's consent settings. */
  storageLocation: string
  appId: string
  language: string
}

/** The content of the preference center in browsers. */
export interface PreferenceCenter {
  title: string
  description: string
  allowAll: string
  confirm: string
  close: string
  categories: { id: string; name: string; description: string; isAlwaysOn?: boolean }[]
}
