export interface Device {
  /** The ID stays the same when the app's data is cleared. */
  id: string
  /** For example "phone" or "tablet". */
  type: string
  brand: string
  model: string
  systemName: string
  systemVersion: string
  appVersion: string
  appBuild: string
  appId: string
}
