import { z } from 'zod'

const text = z.string().nullish()
const flag = z.boolean().nullish()
const time = z.coerce.date<Date>().nullish()

/**
 * The columns of the device table that the app can write. They are repeated here, because the app must not bundle the
 * table definitions. A test checks that both match.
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
