import { RetryDelays } from './retry'

const MINUTE_MS = 60_000

it('doubles the delay up to a minute or a little more', () => {
  const delays = new RetryDelays(1)
  const [first = 0, second] = [1, 2].map((failures) => delays.getMs(failures))
  expect(second).toBe(2 * first)
  expect(delays.getMs(50)).toBeGreaterThanOrEqual(MINUTE_MS)
  expect(delays.getMs(50)).toBeLessThan(1.5 * MINUTE_MS)
})

const failure = (status = 503, headers = {}) => new Response('', { status, headers })

it('starts with a long delay during an outage, until the service responds', () => {
  jest.useFakeTimers()
  const delays = new RetryDelays(1)
  const failFor = (minutes: number, ...routes: string[]) => {
    for (let minute = 0; minute <= minutes; minute++) {
      for (const route of routes) delays.handleResponse(route, failure())
      if (minute < minutes) jest.advanceTimersByTime(MINUTE_MS)
    }
  }
  failFor(2, 'wallet')
  delays.handleResponse('shelves', failure())
  // A single broken route and a short interruption are no outage.
  expect([delays.isOutage, delays.getMs(1) < 2000]).toEqual([false, true])
  failFor(2, 'wallet', 'shelves')
  expect([delays.isOutage, delays.getMs(1) >= MINUTE_MS]).toEqual([true, true])
  delays.handleResponse('series', failure(404))
  expect([delays.isOutage, delays.getMs(1) < 2000]).toEqual([false, true])

  failFor(2, 'wallet', 'shelves')
  // The phone was suspended in the meantime.
  jest.advanceTimersByTime(60 * MINUTE_MS)
  expect([delays.isOutage, delays.getMs(1) < 2000]).toEqual([false, true])
  jest.useRealTimers()
})

const date = 'Fri, 01 Jan 2027 08:00:00 GMT'

it.each([
  { value: '600', minutes: 10 },
  // Compared with the service's clock, not with the device's.
  { value: 'Fri, 01 Jan 2027 08:10:00 GMT', minutes: 10 },
  { value: '99999999999', minutes: 60 },
  { value: 'soon', minutes: 0 },
  { value: '-600', minutes: 0 },
])('waits for $minutes minutes or a little more after "Retry-After: $value"', ({ value, minutes }) => {
  const delays = new RetryDelays(1)
  for (const route of ['wallet', 'shelves'])
    delays.handleResponse(route, failure(503, { 'retry-after': value, date }))
  expect(delays.getMs(1)).toBeGreaterThan(minutes * MINUTE_MS - 1000)
  expect(delays.getMs(1)).toBeLessThan(minutes * MINUTE_MS * 1.5 + 2000)
  delays.handleResponse('series', new Response('{}'))
  expect(delays.getMs(1)).toBeLessThan(2000)
})
