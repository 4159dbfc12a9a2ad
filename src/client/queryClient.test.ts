import { QueryObserver } from '@tanstack/react-query'
import { queryClient } from './queryClient'
import { retryQueue } from './retry'
import { resetRetryQueue } from './testRetryQueue'

const lostConnection = new Error('Failed to fetch')
const createErrorPage = (status: number) => new Error('HTML', { cause: status })

beforeEach(() => {
  jest.useFakeTimers()
  queryClient.clear()
  resetRetryQueue()
})

it.each([
  { case: 'a lost connection', failure: lostConnection, retries: 3 },
  { case: 'a lost connection in an outage', failure: lostConnection, isOutage: true, retries: 0 },
  { case: 'an error page', failure: createErrorPage(503), retries: 0 },
  { case: 'an error page because of too many requests', failure: createErrorPage(429), retries: 0 },
])('sends $retries quick retries after $case', async ({ failure, isOutage, retries }) => {
  if (isOutage) retryQueue.add(async () => 'unreachable')
  await jest.advanceTimersByTimeAsync(60_000)
  const queryFn = jest.fn(() => Promise.reject(failure))
  void queryClient.prefetchQuery({ queryKey: ['wallet'], queryFn })
  await jest.advanceTimersByTimeAsync(10_000)
  expect(queryFn).toHaveBeenCalledTimes(1 + retries)
})

it('waits as long as a single route asks for, while other routes work', async () => {
  const tooManyRequests = { status: 429, headers: { 'retry-after': '600' } }
  const queryFn = jest.fn(() => Promise.reject(tooManyRequests))
  const stop = new QueryObserver(queryClient, { queryKey: ['shelves'], queryFn }).subscribe(() => {})
  await jest.advanceTimersByTimeAsync(1000)
  retryQueue.handleResponse(new Response())
  await jest.advanceTimersByTimeAsync(590_000)
  expect(queryFn).toHaveBeenCalledTimes(1)
  await jest.advanceTimersByTimeAsync(300_000)
  expect(queryFn).toHaveBeenCalledTimes(2)
  stop()
})

it('repeats a query as soon as the service works again, even if it has asked for a longer wait', async () => {
  const failure = { status: 503, headers: { 'retry-after': '600' } }
  const queryFn = jest.fn().mockResolvedValue('shelves').mockRejectedValueOnce(failure)
  const stop = new QueryObserver(queryClient, { queryKey: ['shelves'], queryFn }).subscribe(() => {})
  await jest.advanceTimersByTimeAsync(0)
  retryQueue.handleResponse(new Response())
  await jest.advanceTimersByTimeAsync(15_000)
  expect(queryFn).toHaveBeenCalledTimes(2)
  stop()
})

it('does not keep to the delay of an earlier failure if the query has succeeded since', async () => {
  const queryFn = jest
    .fn()
    .mockResolvedValue('shelves')
    .mockRejectedValueOnce({ status: 429, headers: { 'retry-after': '600' } })
    .mockResolvedValueOnce('shelves')
    .mockRejectedValueOnce({ status: 500 })
  const observer = new QueryObserver(queryClient, { queryKey: ['shelves'], queryFn })
  const stop = observer.subscribe(() => {})
  await jest.advanceTimersByTimeAsync(1000)
  await observer.refetch()
  await observer.refetch()
  await jest.advanceTimersByTimeAsync(15_000)
  expect(queryFn).toHaveBeenCalledTimes(4)
  stop()
})
