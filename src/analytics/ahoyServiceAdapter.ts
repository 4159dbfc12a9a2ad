import { readRetryAfterMs } from '@/client/retry'
import type {
  AnalyticsEvent,
  AnalyticsEventBatchRequest,
  AnalyticsMetadata,
  AnalyticsVisitRequest,
} from '@/contract/analytics'
import { withTimeout } from '@/platform/network/timeout'
import { appConfigVariables } from '@/state/configuration'
import { AppEventName } from './eventNames'
import {
  createTrackingEvent,
  type ExceptionEvent,
  type InstrumentationEvent,
  type TrackingEvent,
  type VisitEvent,
} from './events'
import type { EventQueue, SendResult, TrackingServiceAdapter } from './trackingServiceAdapter'

const SEND_VISIT_API_URL = `${appConfigVariables.analyticsServer}/api/1/ahoy/visits`
const SEND_EVENT_BATCH_API_URL = `${appConfigVariables.analyticsServer}/api/1/ahoy/events_batch`

const VISIT_TIMEOUT_MS = 3000
/** Later events wait for the response to a batch, so a request without a timeout could block them forever. */
const BATCH_TIMEOUT_MS = 60_000

/**
 * With these statuses the service rejects the request body, which is invalid or too large. Sending it again would not
 * help.
 */
const rejectionStatuses = [400, 413, 422]

class RejectedError extends Error {}

let earliestRetryAt = 0

/** Returns how long the service has asked to wait in its responses to the last batch. */
export const getRequestedDelayMs = () => earliestRetryAt - performance.now()

async function post(url: string, body: object, timeoutMs: number) {
  const response = await withTimeout(timeoutMs, (signal) =>
    fetch(url, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
      signal,
    }),
  )
  earliestRetryAt = Math.max(earliestRetryAt, performance.now() + readRetryAfterMs(response.headers))
  const { ok, status } = response
  if (rejectionStatuses.includes(status)) throw new RejectedError(`was rejected with status ${status}`)
  if (!ok) throw new Error(`got status ${status}`)
}

/** If the service has rejected `event`, it counts as sent, so that it isn't sent again. */
function toFailure(operation: string, error: unknown, event?: InstrumentationEvent): SendResult[] {
  const failure = { error: new Error(`${operation} ${error instanceof Error ? error.message : error}`) }
  return event && error instanceof RejectedError ? [failure, { event }] : [failure]
}

async function sendVisitEvent(metadata: AnalyticsMetadata, event: VisitEvent): Promise<SendResult[]> {
  const body: AnalyticsVisitRequest = { visit: { ...metadata, id: event.id, time: event.time } }
  try {
    await post(SEND_VISIT_API_URL, body, VISIT_TIMEOUT_MS)
    return [{ event }]
  } catch (error) {
    return toFailure('sendVisitEvent', error, event)
  }
}

const toTrackingEvent = ({ id, level, time, exception, extra, tags }: ExceptionEvent): TrackingEvent => ({
  kind: 'Tracking',
  id,
  level,
  time,
  name: AppEventName.Exception,
  payload: { ...extra, ...exception, tags },
})

const toWireEvent = (
  { id, name, level, time, payload }: TrackingEvent,
  { userId, visitId, visitorId }: AnalyticsMetadata,
): AnalyticsEvent => ({ id, name, level, time, payload, userId, visitId, visitorId })

/** Reports the size of the queue, which shows how many events are still unsent. */
const createBatchEvent = (events: TrackingEvent[], queue: EventQueue) =>
  createTrackingEvent(AppEventName.BatchDispatch, { eventCount: events.length, queueSize: queue.size })

async function sendTrackingEventBatch(
  metadata: AnalyticsMetadata,
  events: TrackingEvent[],
  queue: EventQueue,
): Promise<SendResult[]> {
  if (events.length === 0) return []
  const batch = [...events, createBatchEvent(events, queue)]
  const body: AnalyticsEventBatchRequest = {
    ...metadata,
    events: batch.map((event) => toWireEvent(event, metadata)),
  }
  try {
    await post(SEND_EVENT_BATCH_API_URL, body, BATCH_TIMEOUT_MS)
    return events.map((event) => ({ event }))
  } catch (error) {
    if (!(error instanceof RejectedError) || events.length === 1) {
      return toFailure('sendTrackingEventBatch', error, events[0])
    }
    const half = Math.ceil(events.length / 2)
    const first = await sendTrackingEventBatch(metadata, events.slice(0, half), queue)
    return [...first, ...(await sendTrackingEventBatch(metadata, events.slice(half), queue))]
  }
}

/** Sends each visit in a request of its own, and all other events in one batch. */
export const ahoyServiceAdapter: TrackingServiceAdapter = {
  async handleEvents(metadata, events, queue) {
    earliestRetryAt = 0
    const visits = events.filter((event) => event.kind === 'Visit')
    const others = events.filter((event) => event.kind !== 'Visit')
    const results = await Promise.all([
      ...visits.map((event) => sendVisitEvent(metadata, event)),
      sendTrackingEventBatch(
        metadata,
        others.map((event) => (event.kind === 'Exception' ? toTrackingEvent(event) : event)),
        queue,
      ),
    ])
    return results.flat()
  },
}
