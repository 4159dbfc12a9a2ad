import { z } from 'zod'

/**
 * Requests to the analytics service. The app only imports the types, and the local service validates requests with the
 * schemas.
 */

const time = z.int().positive().describe('When the event happened, in ms since the epoch')

/** Describes the device, the user and the visit at the time of the request. */
const metadataShape = {
  applicationBundleId: z.string(),
  deviceModel: z.string(),
  deviceType: z.string(),
  locale: z.string(),
  os: z.string(),
  timezoneOffset: z.number(),
  userId: z.string(),
  version: z.string(),
  visitId: z.string(),
  visitorId: z.string(),
  deviceId: z.string(),
  activeStory: z.string().optional(),
  adIdfa: z.string().optional(),
  adid: z.string().optional(),
  idfa: z.string().optional(),
  idfv: z.string().optional(),
  google_adid: z.string().optional(),
}

export const analyticsMetadataSchema = z.strictObject(metadataShape)

export const analyticsEventSchema = z.strictObject({
  id: z.string().min(1),
  name: z.string().min(1),
  /** How important the event is, from 0 (trace) to 5 (must not be lost). */
  level: z.int().min(0).max(5),
  time,
  payload: z.record(z.string(), z.unknown()),
  userId: z.string(),
  visitId: z.string(),
  visitorId: z.string(),
})

/** Body of POST /api/1/ahoy/visits */
export const analyticsVisitRequestSchema = z.strictObject({
  visit: z.strictObject({ id: z.string().min(1), time, ...metadataShape }),
})

/** Body of POST /api/1/ahoy/events_batch */
export const analyticsEventBatchRequestSchema = z.strictObject({
  events: z.array(analyticsEventSchema).min(1),
  ...metadataShape,
})

export type AnalyticsMetadata = z.infer<typeof analyticsMetadataSchema>
export type AnalyticsEvent = z.infer<typeof analyticsEventSchema>
export type AnalyticsVisitRequest = z.infer<typeof analyticsVisitRequestSchema>
export type AnalyticsEventBatchRequest = z.infer<typeof analyticsEventBatchRequestSchema>
