export interface NotificationPermission {
  status: 'granted' | 'denied' | 'undetermined'
  /** "never", or a timestamp in ms. */
  expires: string | number
  granted: boolean
  /** True if a request would open the system's permission dialog. */
  canAskAgain: boolean
}
