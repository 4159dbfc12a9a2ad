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

const VISIT_TIME_LIMIT = 3000
/** As iPhones have it: without any, one lost answer would hold up all later events. */
const BATCH_TIME_LIMIT = 60_000

/** The service can't take the body, now or later: it is too large, or has a form that it doesn't know. */
const refusals = [400, 413, 422]

class RefusedError extends Error {}

async function post(url: string, body: object, timeoutMs: number) {
  const { ok, status } = await withTimeout(timeoutMs, (signal) =>
    fetch(url, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
      signal,
    }),
  )
  if (refusals.includes(status)) throw new RefusedError(`was refused with ${status}`)
  if (!ok) throw new Error(`got status ${status}`)
}

/** An event that is refused alone counts as sent: it would be refused for ever. */
function toFailure(operation: string, error: unknown, event?: InstrumentationEvent): SendResult[] {
  const failure = { error: new Error(`${operation} ${error instanceof Error ? error.message : error}`) }
  return event && error instanceof RefusedError ? [failure, { event }] : [failure]
}

async function sendVisitEvent(metadata: AnalyticsMetadata, event: VisitEvent): Promise<SendResult[]> {
  const body: AnalyticsVisitRequest = { visit: { ...metadata, id: event.id, time: event.time } }
  try {
    await post(SEND_VISIT_API_URL, body, VISIT_TIME_LIMIT)
    return [{ event }]
  } catch (error) {
    return toFailure('sendVisitEvent', error, event)
  }
}

const fromExceptionEvent = ({ id, level, time, exception, extra, tags }: ExceptionEvent): TrackingEvent => ({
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

/** Lets the analytics service see how far an app is behind. */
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
    await post(SEND_EVENT_BATCH_API_URL, body, BATCH_TIME_LIMIT)
    return events.map((event) => ({ event }))
  } catch (error) {
    if (!(error instanceof RefusedError) || events.length === 1) {
      return toFailure('sendTrackingEventBatch', error, events[0])
    }
    const half = Math.ceil(events.length / 2)
    const first = await sendTrackingEventBatch(metadata, events.slice(0, half), queue)
    return [...first, ...(await sendTrackingEventBatch(metadata, events.slice(half), queue))]
  }
}

/** Sends to the analytics service: each visit by itself, everything else in one batch. */
export const ahoyServiceAdapter: TrackingServiceAdapter = {
  async handleEvents(metadata, events, queue) {
    const visits = events.filter((event) => event.kind === 'Visit')
    const others = events.filter((event) => event.kind !== 'Visit')
    const results = await Promise.all([
      ...visits.map((event) => sendVisitEvent(metadata, event)),
      sendTrackingEventBatch(
        metadata,
        others.map((event) => (event.kind === 'Exception' ? fromExceptionEvent(event) : event)),
        queue,
      ),
    ])
    return results.flat()
  },
}
