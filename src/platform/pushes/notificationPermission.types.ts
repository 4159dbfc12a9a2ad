export interface NotificationPermission {
  status: 'granted' | 'denied' | 'undetermined'
  /** "never", or in ms since the epoch. */
  expires: string | number
  granted: boolean
  /** The system still shows its dialog when asked. */
  canAskAgain: boolean
}
