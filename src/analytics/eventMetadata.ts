import type { AnalyticsMetadata } from '@/contract/analytics'

/** Who and where the viewer is, as far as it is known by now. */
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

/** Empty values count as known. */
export const hasMinimumEventMetadataForSend = (
  metadata: TrackingEventMetadata,
): metadata is AnalyticsMetadata => requiredFields.every((field) => metadata[field] !== undefined)
