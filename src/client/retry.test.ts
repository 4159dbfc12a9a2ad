import { RetryDelays } from './retry'

const MINUTE_MS = 60_000

it('doubles the delay up to a minute or a little more', () => {
  const delays = new RetryDelays()
  const [first = 0, second] = [1, 2].map((failures) => delays.getMs(failures))
  expect(second).toBe(2 * first)
  expect(delays.getMs(50)).toBeGreaterThanOrEqual(MINUTE_MS)
  expect(delays.getMs(50)).toBeLessThan(1.5 * MINUTE_MS)
})

it('starts with a long delay if the service has been failing for a while, until it responds', () => {
  jest.useFakeTimers()
  const delays = new RetryDelays()
  for (const status of [503, 429, 500]) {
    delays.handleResponse(new Response('', { status }))
    jest.advanceTimersByTime(MINUTE_MS)
  }
  expect(delays.isOutage).toBe(true)
  expect(delays.getMs(1)).toBeGreaterThan(MINUTE_MS)
  delays.handleResponse(new Response('', { status: 404 }))
  expect(delays.isOutage).toBe(false)
  expect(delays.getMs(1)).toBeLessThan(2000)
  jest.useRealTimers()
})

it.each([
  { value: '600', minMs: 10 * MINUTE_MS },
  { value: new Date(Date.now() + 10 * MINUTE_MS).toUTCString(), minMs: 9.9 * MINUTE_MS },
  // Longer values are limited to an hour.
  { value: '99999999999', minMs: 60 * MINUTE_MS },
  { value: 'soon', minMs: 0 },
  { value: '-600', minMs: 0 },
])('waits for at least $minMs ms after "Retry-After: $value"', ({ value, minMs }) => {
  const delays = new RetryDelays()
  delays.handleResponse(new Response('', { status: 503, headers: { 'retry-after': value } }))
  expect(delays.getMs(1)).toBeGreaterThan(minMs - 1000)
  expect(delays.getMs(1)).toBeLessThan(minMs * 1.5 + 2000)
})
