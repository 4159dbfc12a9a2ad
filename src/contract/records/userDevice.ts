import { z } from 'zod'

const text = z.string().nullish()
const flag = z.boolean().nullish()
const time = z.coerce.date<Date>().nullish()

/**
 * A row of the service's device table as a device may write it. Written out, so that the app doesn't carry the
 * tables; a test holds the two together. The row's number, its user and its own times are the service's to give.
 */
export const UserDeviceBody = z.object({
  deviceId: z.string(),
  deviceModel: text,
  deviceType: text,
  platform: z.enum(['ios', 'android', 'web']).nullish(),
  osName: text,
  osVersion: text,
  appVersion: text,
  appLanguage: text,
  languageTag: text,
  languageCode: text,
  regionCode: text,
  adId: text,
  platformAdId: text,
  idfa: text,
  idfv: text,
  fbclid: text,
  fbpid: text,
  googleAdId: text,
  timezone: text,
  timezoneOffset: z.int32().nullish(),
  expoPushToken: text,
  fcmPushToken: text,
  apnsPushToken: text,
  pushRevoked: flag,
  pushRevokedAt: time,
  pushAuthorizedAt: time,
  userAgent: text,
  didCompleteOnboarding: flag,
  firebaseProjectId: text,
  signedOutAt: time,
})
export type UserDeviceBody = z.input<typeof UserDeviceBody>
