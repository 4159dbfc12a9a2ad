/*
 * Describes the device properties as optional strings, derives their names from the same schema
 * and lists the accepted platforms.
 */
import { z } from 'zod'

/**
 * A property may be missing but not null. Flags such as isTablet stay text too.
 */
const property = z.string().optional()

/** Device properties, which are sent as request headers. */
export const deviceInfoSchema = z.object({
  deviceId: property,
  applicationBundleId: property,
  appName: property,
  adjustAppToken: property,
  dev: property,
  systemVersion: property,
  deviceName: property,
  deviceBrand: property,
  deviceType: property,
  deviceModel: property,
  osName: property,
  osVersion: property,
  appVersion: property,
  isTablet: property,
  appBuildVersion: property,
  regionCode: property,
  country: property,
  language: property,
  adid: property,
  adidfa: property,
  idfa: property,
  idfv: property,
  google_adid: property,
})

/**
 * Taken from the schema, so a new property there appears here as well.
 */
export const deviceInfoKeys = deviceInfoSchema.keyof().options

export const platform = z.enum(['ios', 'android', 'windows', 'macos', 'web'])
