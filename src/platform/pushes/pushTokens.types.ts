/** The device's tokens for the push services of Expo, Android (`fcm`) and iOS (`apns`). */
export interface PushTokens {
  expo?: string
  fcm?: string
  apns?: string
}
