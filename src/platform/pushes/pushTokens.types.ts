/** The device's tokens for Expo's push service and for the platform's own one. */
export interface PushTokens {
  expo?: string
  fcm?: string
  apns?: string
}
