/** The addresses of a device: the push relay's, and that of the platform's own push service. */
export interface PushTokens {
  expo?: string
  fcm?: string
  apns?: string
}
