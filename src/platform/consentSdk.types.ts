export type ConsentSettings = {
  /** Where the service keeps what it has published for the app. */
  storageLocation: string
  appId: string
  language: string
}
