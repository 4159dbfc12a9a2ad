import type { AnalyticsMetadata } from '@/contract/analytics'

/** The viewer, the visit and the device. Some fields are only known some time after the launch. */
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

/** Accepts empty values. */
export const hasMinimumEventMetadataForSend = (
  metadata: TrackingEventMetadata,
): metadata is AnalyticsMetadata => requiredFields.every((field) => metadata[field] !== undefined)
