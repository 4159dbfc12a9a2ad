import { RetryQueue, retryQueue, retryWhileUnreachable } from './retry'

let mockReport: (report: { isInternetReachable: boolean }) => void
jest.mock('@/platform/network/network', () => ({
  onNetworkChange(listener: typeof mockReport) {
    mockReport = listener
    return () => {}
  },
}))

const MINUTE_MS = 60_000
const date = 'Fri, 01 Jan 2027 08:00:00 GMT'
const routes = ['wallet', 'shelves', 'progress', 'countdown', 'rewards', 'device', 'details', 'search']

/** Simulates an app whose requests to `brokenRoutes` fail. */
function openApp(queue = new RetryQueue()) {
  const brokenRoutes = new Set(routes)
  const requests: { route: string; time: number }[] = []
  let headers = {}
  async function request(route: string) {
    requests.push({ route, time: performance.now() })
    const isBroken = brokenRoutes.has(route)
    queue.handleResponse(new Response('', { status: isBroken ? 503 : 200, headers: isBroken ? headers : {} }))
    return isBroken ? 'unreachable' : 'done'
  }
  return {
    brokenRoutes,
    requests,
    queue,
    setHeaders: (changes: object) => {
      headers = changes
    },
    async open(...names: string[]) {
      for (const name of names) {
        if ((await request(name)) === 'unreachable') queue.add(() => request(name))
      }
    },
  }
}

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms)

beforeEach(() => void jest.useFakeTimers())
afterEach(() => void jest.useRealTimers())

it.each([3, 60, 240])(
  'sends few requests in an outage of %d s, and all within 15 s after it',
  async (seconds) => {
    const app = openApp()
    await app.open(...routes)
    await pass(Math.min(seconds * 1000, MINUTE_MS))
    for (let minute = 1; minute < seconds / 60; minute++) {
      app.requests.length = 0
      await pass(MINUTE_MS)
      expect(app.requests.length).toBeLessThanOrEqual(5)
    }
    app.requests.length = 0
    app.brokenRoutes.clear()
    await pass(15_000)
    expect(app.requests.map(({ route }) => route).sort()).toEqual([...routes].sort())
    await pass(10 * MINUTE_MS)
    expect(app.requests).toHaveLength(routes.length)
  },
)

it('soon repeats a new request although others keep failing', async () => {
  const app = openApp()
  await app.open('wallet', 'countdown', 'device')
  await pass(10 * MINUTE_MS)
  app.brokenRoutes.delete('search')
  await app.open('search', 'shelves')
  app.brokenRoutes.delete('shelves')
  app.requests.length = 0
  await pass(1000)
  expect(app.requests.map(({ route }) => route)).toContain('shelves')
  // The broken routes still take turns.
  await pass(MINUTE_MS)
  app.requests.length = 0
  await pass(10 * MINUTE_MS)
  expect(app.requests.length).toBeLessThanOrEqual(50)
  expect(new Set(app.requests.map(({ route }) => route)).size).toBe(3)
})

it('does not wait for requests that are no longer needed', async () => {
  const app = openApp()
  await app.open('wallet')
  let isScreenOpen = true
  for (let count = 0; count < 5; count++) {
    app.queue.add(async () => (isScreenOpen ? 'unreachable' : 'cancelled'))
  }
  await pass(4 * MINUTE_MS)
  // Wait until the request has moved to the end of the queue.
  app.requests.length = 0
  while (app.requests.length === 0) await pass(1000)
  isScreenOpen = false
  app.brokenRoutes.clear()
  await pass(15_000)
  expect(app.requests).toHaveLength(2)
})

it('distinguishes an outage from a single broken route', async () => {
  const app = openApp()
  await app.open('wallet', 'shelves')
  await pass(MINUTE_MS)
  expect(app.queue.isOutage).toBe(true)
  app.brokenRoutes.delete('shelves')
  await pass(MINUTE_MS)
  expect(app.queue.isOutage).toBe(false)
})

it.each([
  { value: '600', minutes: 10 },
  // Compared with the service's clock, not with the device's.
  { value: 'Fri, 01 Jan 2027 08:10:00 GMT', minutes: 10 },
  { value: '99999999999', minutes: 60 },
  { value: 'soon', minutes: 0 },
  { value: '-600', minutes: 0 },
])('waits for $minutes minutes or a little more after "Retry-After: $value"', async ({ value, minutes }) => {
  const app = openApp()
  app.setHeaders({ 'retry-after': value, date })
  await app.open('wallet', 'shelves')
  await pass(minutes * MINUTE_MS)
  expect(app.requests).toHaveLength(2)
  await pass(minutes * MINUTE_MS * 0.5 + 1000)
  expect(app.requests.length).toBeGreaterThan(2)
})

it('keeps to "Retry-After" although a parallel request fails without it', async () => {
  const app = openApp()
  app.setHeaders({ 'retry-after': '60' })
  await app.open('wallet')
  app.setHeaders({})
  await app.open('shelves')
  await pass(MINUTE_MS - 1)
  expect(app.requests).toHaveLength(2)
})

it('does not mistake an error in the app for a success of the service', async () => {
  const waiting = jest.fn(async () => 'unreachable' as const)
  for (const key of [{}, {}]) retryQueue.add(waiting, { key })
  await pass(MINUTE_MS)
  const attempt = jest.fn().mockResolvedValueOnce('unreachable').mockRejectedValue(new Error('broken'))
  const retries = retryWhileUnreachable(attempt, () => false).catch(() => waiting.mockClear())
  while (attempt.mock.calls.length < 2) await pass(1000)
  await retries
  await pass(1000)
  expect(waiting.mock.calls.length).toBeLessThan(2)
})

it('keeps to the delay of a single request although others succeed', async () => {
  const queue = new RetryQueue()
  const delayed = jest.fn(async () => 'done' as const)
  queue.add(delayed, { minDelayMs: MINUTE_MS })
  queue.add(async () => 'done')
  await pass(MINUTE_MS - 1)
  expect(delayed).not.toHaveBeenCalled()
  await pass(1000)
  expect(delayed).toHaveBeenCalledTimes(1)
})

it('repeats all requests when the connection returns', async () => {
  const app = openApp()
  await app.open(...routes)
  await pass(5 * MINUTE_MS)
  app.requests.length = 0
  for (const isInternetReachable of [false, true]) mockReport({ isInternetReachable })
  expect(app.requests).toHaveLength(routes.length)
})

it('reports an outage until a request succeeds', async () => {
  const { open, queue, brokenRoutes } = openApp()
  await open('wallet')
  expect(queue.isOutage).toBe(false)
  await pass(MINUTE_MS)
  expect(queue.isOutage).toBe(true)
  brokenRoutes.delete('shelves')
  await open('shelves')
  expect(queue.isOutage).toBe(false)
})

it('repeats the requests of different devices at different times', async () => {
  const apps = Array.from({ length: 50 }, () => {
    let queue: RetryQueue | undefined
    jest.isolateModules(() => {
      queue = new (require('./retry') as typeof import('./retry')).RetryQueue()
    })
    return openApp(queue)
  })
  // All devices notice the outage at the same moment.
  await Promise.all(apps.map((app) => app.open('wallet')))
  await pass(2 * MINUTE_MS)
  const end = performance.now()
  for (const { brokenRoutes } of apps) brokenRoutes.clear()
  await pass(15_000)
  const seconds = apps.map(({ requests }) => Math.floor(((requests.at(-1)?.time ?? 0) - end) / 1000))
  const mostInOneSecond = Math.max(
    ...seconds.map((second) => seconds.filter((other) => other === second).length),
  )
  expect(mostInOneSecond).toBeLessThan(25)
})
