import {
  type AnalyticsMetadata,
  analyticsEventBatchRequestSchema,
  analyticsVisitRequestSchema,
} from '@/contract/analytics'
import { ahoyServiceAdapter, getRequestedDelayMs } from './ahoyServiceAdapter'
import {
  createExceptionEvent,
  createTrackingEvent,
  createVisitEvent,
  type InstrumentationEvent,
} from './events'
import type { EventQueue } from './trackingServiceAdapter'

const metadata: AnalyticsMetadata = {
  applicationBundleId: 'app',
  deviceModel: 'Chrome',
  deviceType: 'desktop',
  locale: 'pt-BR',
  os: 'Web',
  timezoneOffset: 180,
  userId: 'u1',
  version: '1.0.0 (1)',
  visitId: 'visit',
  visitorId: 'visitor',
  deviceId: 'd1',
  adid: '',
}

const visit = createVisitEvent()
const event = createTrackingEvent('tab-clicked', { tab: 'home' })
const exception = createExceptionEvent(new Error('broken'), { step: 1 })

/**
 * Mocks `fetch`: it responds with the status given for the path, and fails for other paths. Returns the list of
 * requests.
 */
function mockService(statuses: { visits?: number; events_batch?: number }) {
  const requests: { path: string; body: unknown }[] = []
  global.fetch = jest.fn(async (url: string, { body }: { body: string }) => {
    const path = url.split('/').at(-1) as keyof typeof statuses
    requests.push({ path, body: JSON.parse(body) })
    const status = statuses[path]
    if (!status) throw new TypeError('Network request failed')
    return new Response('', { status })
  }) as unknown as typeof fetch
  return requests
}

const send = async (events: InstrumentationEvent[]) => {
  const results = await ahoyServiceAdapter.handleEvents(metadata, events, { size: 9 } as EventQueue)
  return results.map((result) => ('event' in result ? result.event.id : (result.error as Error).message))
}

it('sends visits and events in the format of the analytics service', async () => {
  const requests = mockService({ visits: 200, events_batch: 202 })
  expect(await send([visit, event, exception])).toEqual([visit.id, event.id, exception.id])

  const [visitRequest, batchRequest] = requests
  expect(analyticsVisitRequestSchema.parse(visitRequest?.body).visit).toEqual({
    ...metadata,
    id: visit.id,
    time: visit.time,
  })
  const { events, ...batchMetadata } = analyticsEventBatchRequestSchema.parse(batchRequest?.body)
  expect(batchMetadata).toEqual(metadata)
  expect(events).toMatchObject([
    { id: event.id, time: event.time, name: 'tab-clicked', payload: { tab: 'home' }, visitId: 'visit' },
    { id: exception.id, name: 'Exception', payload: { message: 'broken', step: 1 } },
    { name: 'Batch dispatch', payload: { eventCount: 2, queueSize: 9 } },
  ])
})

it.each([
  ['no events', [], []],
  ['only visits', [visit], ['visits']],
  ['only events', [event], ['events_batch']],
])('makes only the necessary requests for %s', async (_, events, paths) => {
  const requests = mockService({ visits: 200, events_batch: 200 })
  await send(events)
  expect(requests.map(({ path }) => path)).toEqual(paths)
})

it.each([
  [
    'rejects the batch',
    { visits: 200, events_batch: 503 },
    [visit.id, 'sendTrackingEventBatch got status 503'],
  ],
  [
    'does not respond to visits',
    { events_batch: 200 },
    ['sendVisitEvent Network request failed', event.id, exception.id],
  ],
])('returns the errors and the sent events if the service %s', async (_, statuses, expected) => {
  mockService(statuses)
  expect(await send([visit, event, exception])).toEqual(expected)
})

it('splits a rejected batch, and only drops events that are rejected on their own', async () => {
  const events = ['a', 'b', 'bad', 'c', 'd'].map((name) => createTrackingEvent(name))
  let requests = 0
  global.fetch = jest.fn(async (_: string, { body }: { body: string }) => {
    requests += 1
    return new Response('', { status: body.includes('"bad"') ? 413 : 201 })
  }) as unknown as typeof fetch
  const ids = Object.fromEntries(events.map(({ id, name }) => [id, name]))
  const results = (await send(events)).map((result) => (result && ids[result]) || result)
  expect(results).toEqual(['a', 'b', 'sendTrackingEventBatch was rejected with status 413', 'bad', 'c', 'd'])
  expect(requests).toBeLessThan(8)

  mockService({ visits: 400 })
  expect(await send([visit])).toEqual(['sendVisitEvent was rejected with status 400', visit.id])
})

it('keeps to "Retry-After" until the next batch, although a parallel request gets a response without it', async () => {
  global.fetch = jest.fn(async (url: string) => {
    const headers = { 'retry-after': '60' }
    return new Response('', url.endsWith('/visits') ? { status: 503, headers } : { status: 503 })
  }) as unknown as typeof fetch
  await send([visit, event])
  expect(getRequestedDelayMs()).toBeGreaterThan(50_000)
  mockService({ events_batch: 200 })
  await send([event])
  expect(getRequestedDelayMs()).toBeLessThanOrEqual(0)
})

it('times out after 3 seconds for a visit and after a minute for a batch', async () => {
  jest.useFakeTimers()
  global.fetch = jest.fn(
    (_: string, { signal }: { signal: AbortSignal }) =>
      new Promise((_, reject) => signal.addEventListener('abort', () => reject(new Error('aborted')))),
  ) as unknown as typeof fetch
  const finished: string[] = []
  void send([visit]).then((results) => finished.push(...results))
  void send([event]).then((results) => finished.push(...results))
  await jest.advanceTimersByTimeAsync(3000)
  expect(finished).toEqual(['sendVisitEvent Timeout exceeded'])
  await jest.advanceTimersByTimeAsync(57_000)
  expect(finished).toHaveLength(2)
  jest.useRealTimers()
})
