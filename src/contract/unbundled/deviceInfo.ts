import { z } from 'zod'

const fact = z.string().optional()

/** The device facts that a request carries in its headers. */
export const deviceInfoSchema = z.object({
  deviceId: fact,
  applicationBundleId: fact,
  appName: fact,
  adjustAppToken: fact,
  dev: fact,
  systemVersion: fact,
  deviceName: fact,
  deviceBrand: fact,
  deviceType: fact,
  deviceModel: fact,
  osName: fact,
  osVersion: fact,
  appVersion: fact,
  isTablet: fact,
  appBuildVersion: fact,
  regionCode: fact,
  country: fact,
  language: fact,
  adid: fact,
  adidfa: fact,
  idfa: fact,
  idfv: fact,
  google_adid: fact,
})

export const deviceInfoKeys = deviceInfoSchema.keyof().options

export const platform = z.enum(['ios', 'android', 'windows', 'macos', 'web'])
