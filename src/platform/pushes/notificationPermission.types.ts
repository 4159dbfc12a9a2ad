export interface NotificationPermission {
  status: 'granted' | 'denied' | 'undetermined'
  /** "never", or a timestamp in ms. */
  expires: string | number
  granted: boolean
  /** Whether the system would still show its dialog for this permission. */
  canAskAgain: boolean
}
