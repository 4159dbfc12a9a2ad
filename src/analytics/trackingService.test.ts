import type { TrackingEventMetadata } from './eventMetadata'
import {
  createVisitEvent,
  deserialize,
  getId,
  type InstrumentationEvent,
  sortByLevelDesc,
  TrackingEventLevel,
} from './events'
import { MMKVPriorityQueue } from './priorityQueue'
import { NoInternetConnectionError, TrackingService } from './trackingService'
import type { SendResult, TrackingServiceAdapter } from './trackingServiceAdapter'

const metadata: TrackingEventMetadata = {
  applicationBundleId: 'app',
  deviceModel: '',
  deviceType: 'phone',
  locale: 'en',
  os: 'Web',
  timezoneOffset: -60,
  userId: 'u1',
  version: '1 (1)',
  visitId: 'visit',
  visitorId: 'visitor',
  deviceId: 'd1',
}

const labelOf = (event: InstrumentationEvent) =>
  event.kind === 'Tracking'
    ? event.name
    : event.kind === 'Exception'
      ? `!${event.exception.message}`
      : 'visit'

const sent = (events: InstrumentationEvent[]) => events.map((event): SendResult => ({ event }))

function openService() {
  const queue = new MMKVPriorityQueue<InstrumentationEvent>({
    key: 'events',
    prioritySortFn: sortByLevelDesc,
    idFn: getId,
    deserializeFn: deserialize,
  })
  const handleEvents = jest.fn<Promise<SendResult[]>, Parameters<TrackingServiceAdapter['handleEvents']>>(
    async (_, events) => sent(events),
  )
  const service = new TrackingService([{ handleEvents }], queue)
  return {
    service,
    handleEvents,
    waiting: () => queue.getData().map(labelOf),
    batches: () => handleEvents.mock.calls.map(([, events]) => events.map(labelOf)),
  }
}

function openReadyService() {
  const opened = openService()
  opened.service.handleConnectionStatusChange({ isConnected: true })
  opened.service.initialize(metadata)
  return opened
}

const pass = (time: number) => jest.advanceTimersByTimeAsync(time)

beforeEach(() => {
  window.localStorage.clear()
  jest.useFakeTimers()
})
afterEach(() => jest.useRealTimers())

it('queues events until there is a connection and complete metadata, and sends those of the highest level first', async () => {
  const { service, waiting, batches } = openService()
  const reasons: string[] = []
  service.on('tickSkipped', (reason) => reasons.push(reason))
  service.info('first')
  service.debug('never')
  service.essential('urgent')
  await pass(600)
  service.handleConnectionStatusChange({ isConnected: true })
  await pass(600)
  service.initialize({ ...metadata, locale: undefined })
  await pass(600)
  expect([...new Set(reasons)]).toEqual(['Not connected', 'Metadata was missing'])
  expect(batches()).toEqual([])

  service.setMetadata({ locale: 'de' })
  await pass(600)
  expect(batches()).toEqual([['urgent', 'first']])
  expect(waiting()).toEqual([])
})

it('sends at most 50 events per batch', async () => {
  const { service, batches } = openReadyService()
  for (let count = 0; count < 120; count++) service.info('event')
  await pass(500)
  expect(batches()).toHaveLength(1)
  await pass(1200)
  expect(batches().map((batch) => batch.length)).toEqual([50, 50, 20])
})

it('retries unsent events, and tracks repeated failures as one exception', async () => {
  const { service, handleEvents, waiting } = openReadyService()
  handleEvents.mockImplementation(async () => [{ error: new Error('blocked') }])
  service.info('event')
  await pass(5000)
  expect(handleEvents.mock.calls.length).toBeGreaterThan(3)
  expect(waiting()).toEqual(['event', '!blocked'])

  // The retry delay grows to 60 to 84 s, and new events don't shorten it.
  await pass(120_000)
  handleEvents.mockClear()
  for (let minute = 0; minute < 10; minute++) {
    service.info(`minute ${minute}`)
    await pass(60_000)
  }
  expect(handleEvents.mock.calls.length).toBeGreaterThan(6)
  expect(handleEvents.mock.calls.length).toBeLessThan(11)

  handleEvents.mockImplementation(async (_, events) => sent(events))
  service.handleConnectionStatusChange({ isConnected: false })
  service.handleConnectionStatusChange({ isConnected: true })
  await pass(600)
  expect(waiting()).toEqual([])
  service.info('later')
  await pass(600)
  expect(waiting()).toEqual([])
})

it('sends other events without delay while one keeps failing', async () => {
  const { service, handleEvents, waiting } = openReadyService()
  let tries = 0
  handleEvents.mockImplementation(async (_, events) => {
    const others = events.filter((event) => labelOf(event) !== 'stuck')
    if (others.length === events.length) return sent(others)
    tries++
    return [...sent(others), { error: new Error('blocked') }]
  })
  service.info('stuck')
  for (let minute = 0; minute < 10; minute++) {
    service.info(`minute ${minute}`)
    await pass(700)
    expect(waiting()).not.toContain(`minute ${minute}`)
    await pass(60_000)
  }
  expect(tries).toBeLessThan(22)
  handleEvents.mockImplementation(async (_, events) => sent(events))
  await pass(90_000)
  expect(waiting()).toEqual([])
})

it('sends other events without delay while a tracker blocker blocks many visits', async () => {
  const { service, handleEvents, waiting } = openReadyService()
  let blockedRequests = 0
  handleEvents.mockImplementation(async (_, events) => {
    const visits = events.filter(({ kind }) => kind === 'Visit')
    blockedRequests += visits.length
    const errors = visits.map(() => ({ error: new Error('blocked') }))
    return [...errors, ...sent(events.filter(({ kind }) => kind !== 'Visit'))]
  })
  for (let count = 0; count < 60; count++) service.trackEvent(createVisitEvent())
  for (let minute = 0; minute < 10; minute++) {
    service.info(`minute ${minute}`)
    await pass(700)
    expect(waiting()).not.toContain(`minute ${minute}`)
    await pass(60_000)
    service.trackEvent(createVisitEvent())
  }
  expect(blockedRequests).toBeLessThan(22)
  handleEvents.mockImplementation(async (_, events) => sent(events))
  await pass(150_000)
  expect(waiting()).toEqual([])
})

it('sends other visits while the service refuses one', async () => {
  const { service, handleEvents, waiting } = openReadyService()
  const refused = createVisitEvent()
  handleEvents.mockImplementation(async (_, events) => {
    const others = events.filter(({ id }) => id !== refused.id)
    return others.length === events.length ? sent(others) : [...sent(others), { error: new Error('refused') }]
  })
  service.trackEvent(refused)
  for (let count = 0; count < 5; count++) service.trackEvent(createVisitEvent())
  await pass(15 * 60_000)
  // The report of the latest refusal may also be waiting.
  expect(waiting().filter((label) => label === 'visit')).toHaveLength(1)
})

it.each<[string, (service: TrackingService) => void, TrackingServiceAdapter['handleEvents']]>([
  ['a failure of an adapter', () => {}, () => Promise.reject(new Error('broken'))],
  [
    'a failure of a listener',
    (service) => {
      const stop = service.on('eventSendComplete', () => {
        stop()
        throw new Error('broken')
      })
    },
    async () => [],
  ],
])('retries after %s', async (_, arrange, firstResult) => {
  const { service, handleEvents, waiting, batches } = openReadyService()
  arrange(service)
  handleEvents.mockImplementationOnce(firstResult)
  service.info('event')
  await pass(1300)
  expect(batches()).toEqual([['event'], ['event', '!broken']])
  expect(waiting()).toEqual([])
})

it.each([false, true])(
  'sends events that were tracked during a request with the next batch (after `stopTracking`: %s)',
  async (isStopped) => {
    const { service, handleEvents, batches } = openReadyService()
    handleEvents.mockImplementationOnce(async (_, events) => {
      await new Promise((resolve) => setTimeout(resolve, 2000))
      return sent(events)
    })
    service.info('early')
    await pass(1000)
    if (isStopped) await service.stopTracking()
    service.essential('late')
    await pass(3000)
    expect(batches()).toEqual([['early'], ['late']])
  },
)

it('replaces the metadata with `initialize` and extends it with `setMetadata`', () => {
  const { service } = openService()
  service.initialize({ userId: 'u1', idfa: 'i1' })
  service.setMetadata({ locale: 'de' })
  expect(service.metadata).toEqual({ userId: 'u1', idfa: 'i1', locale: 'de' })
  service.initialize({ userId: 'u2' })
  expect(service.metadata).toEqual({ userId: 'u2' })
})

it('resolves `essentialAwaitable` when the event was sent, and rejects it if the connection is lost', async () => {
  const { service, waiting } = openReadyService()
  const first = service.essentialAwaitable('first')
  await pass(500)
  await expect(first).resolves.toMatchObject({ name: 'first' })

  const second = service.essentialAwaitable('second')
  service.handleConnectionStatusChange({ isConnected: false })
  await expect(second).rejects.toEqual(new NoInternetConnectionError('Disconnected'))
  expect(waiting()).toEqual(['second'])
})

it('does not reject `essentialAwaitable` after an error before the request', async () => {
  const { service } = openReadyService()
  const stop = service.on('tick', () => {
    stop()
    throw new Error('broken')
  })
  const result = expect(service.essentialAwaitable('event')).resolves.toMatchObject({ name: 'event' })
  await pass(1300)
  await result
})

it('ignores settings of zero', async () => {
  const { service, batches } = openReadyService()
  service.setConfig({ batchSize: 0, minEventLevelToSend: TrackingEventLevel.WARN })
  service.info('too low')
  service.warn('a')
  service.error('b')
  await pass(500)
  expect(batches()).toEqual([['b', 'a']])
})

it('truncates long strings', () => {
  const { service } = openService()
  const page = 'x'.repeat(1_200_000)
  const event = service.info('event', { answer: { body: page }, error: new Error(page) })
  service.exception(new Error(page), { page })
  expect(JSON.stringify([event, service]).length).toBeLessThan(100_000)
})

it('converts any payload to JSON values', () => {
  const { service } = openService()
  const cyclic = { name: 'x', self: {} }
  cyclic.self = cyclic
  const event = service.info('event', {
    error: new TypeError('boom', { cause: 'fuse' }),
    cyclic,
    big: 12n,
    none: undefined,
  })
  expect(event).toMatchObject({
    payload: {
      error: { name: 'TypeError', message: 'boom', cause: 'fuse' },
      cyclic: { name: 'x', self: '[repeated]' },
      big: '12',
    },
  })
  expect(deserialize(JSON.parse(JSON.stringify(event)))).toEqual(event)
})

it('removes user ids and tokens from certain events', () => {
  const { service } = openService()
  const payload = { token: 't', _app_user_id: 'u', step: 2 }
  expect(service.info('Refreshes the current user', payload)).toMatchObject({ payload: { step: 2 } })
  expect(service.info('refreshes the current user', payload)).toMatchObject({ payload })
})

it('sends nothing after `stopTracking`', async () => {
  const { service, batches } = openReadyService()
  service.info('event')
  await service.stopTracking()
  await pass(5000)
  expect(batches()).toEqual([])
})

it('sends no further batch if tracking stops during a request', async () => {
  const { service, handleEvents, batches } = openReadyService()
  handleEvents.mockImplementation(async () => {
    await service.stopTracking()
    return []
  })
  service.info('event')
  await pass(5000)
  expect(batches()).toEqual([['event']])
})
