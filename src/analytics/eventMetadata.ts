import type { AnalyticsMetadata } from '@/contract/analytics'

/** Describes the viewer, the visit and the device. Some fields only become available some time after the launch. */
export type TrackingEventMetadata = Partial<AnalyticsMetadata>

const requiredFields = [
  'applicationBundleId',
  'deviceModel',
  'deviceType',
  'locale',
  'os',
  'timezoneOffset',
  'userId',
  'version',
  'visitId',
  'visitorId',
  'deviceId',
] as const satisfies (keyof AnalyticsMetadata)[]

/** Returns false if a required field is undefined. Empty strings are valid. */
export const hasMinimumEventMetadataForSend = (
  metadata: TrackingEventMetadata,
): metadata is AnalyticsMetadata => requiredFields.every((field) => metadata[field] !== undefined)
