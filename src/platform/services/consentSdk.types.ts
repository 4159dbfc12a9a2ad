export type ConsentSettings = {
  /** Where the service keeps what it has published for the app. */
  storageLocation: string
  appId: string
  language: string
}

/** What the consent service publishes for its preference centre in browsers. */
export interface PreferenceCenter {
  title: string
  description: string
  allowAll: string
  confirm: string
  close: string
  categories: { id: string; name: string; description: string; isAlwaysOn?: boolean }[]
}
