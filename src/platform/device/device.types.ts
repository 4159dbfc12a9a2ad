export interface Device {
  /** Doesn't change when the app's data is cleared. */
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
