export interface Device {
  /** Stays the same when the app's own data is wiped. */
  id: string
  /** "phone", "tablet", "desktop", … */
  type: string
  brand: string
  model: string
  systemName: string
  systemVersion: string
  appVersion: string
  appBuild: string
  appId: string
}
