import { onlineManager } from '@tanstack/react-query'
import {
  persistQueryClientRestore,
  persistQueryClientSave,
  persistQueryClientSubscribe,
} from '@tanstack/react-query-persist-client'
import { persistOptions } from './queryCachePersistence'
import { oneMinute, queryClient } from './queryClient'
import { queryKeys } from './queryKeys'
import { api } from './serviceClient'

const day = 24 * 60 * oneMinute
const series = { id: 1, slug: 'a', title: 'A', summary: '', coverUrl: '', episodesCount: 1 }
const shelves = { shelves: [{ title: 'New', vertical: false, data: [series] }] }
const queryKey = ['shelves']
const options = { ...persistOptions, queryClient }

const fetchShelves = () =>
  queryClient.prefetchQuery({ queryKey, queryFn: () => api.v4.discovery.shelves.queryOrFail({}) })

beforeEach(async () => {
  jest.useFakeTimers()
  window.localStorage.clear()
  queryClient.clear()
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(shelves))
  await fetchShelves()
})
afterEach(() => jest.useRealTimers())

async function save() {
  await persistQueryClientSave(options)
  await jest.advanceTimersByTimeAsync(1000)
}

/** Edits the stored data with `change`, simulates a restart, and returns the restored shelves. */
async function restore(change = (stored: string) => stored) {
  queryClient.clear()
  for (const [key, stored] of Object.entries({ ...window.localStorage })) {
    window.localStorage.setItem(key, change(stored))
  }
  jest.spyOn(console, 'error').mockImplementation()
  jest.spyOn(console, 'warn').mockImplementation()
  await persistQueryClientRestore(options).catch(() => {})
  return queryClient.getQueryData<{ body: unknown }>(queryKey)?.body
}

test.each([
  [29, shelves],
  [31, undefined],
])('restores a stored response after %i days as %j', async (days, expected) => {
  await save()
  jest.setSystemTime(Date.now() + days * day)
  expect(await restore()).toEqual(expected)
})

test('refetches restored responses from the time before the device clock was set back', async () => {
  await save()
  jest.setSystemTime(Date.now() - day)
  expect(await restore()).toEqual(shelves)
  const fetch = jest.mocked(globalThis.fetch).mockClear()
  const prefetch = () =>
    queryClient.prefetchQuery({
      queryKey,
      queryFn: () => api.v4.discovery.shelves.queryOrFail({}),
      staleTime: 15 * oneMinute,
    })
  await prefetch()
  await prefetch()
  expect(fetch).toHaveBeenCalledTimes(1)
})

test.each<[string, (stored: string) => string]>([
  ['with a renamed field', (stored) => stored.replace('"shelves":[{', '"rows":[{')],
  ['without data', (stored) => stored.replace('"data":{', '"date":{')],
  ['of an unknown route', (stored) => stored.replace('v4.discovery.shelves', 'v4.constructor.name')],
  ['that is truncated', (stored) => stored.slice(0, -20)],
  ['of another type', () => 'string:[null]'],
])('discards a stored response %s', async (_, change) => {
  await save()
  expect(await restore(change)).toBeUndefined()
  expect(await restore()).toBeUndefined()
})

test('restores responses from older releases, which stored all of them in one record', async () => {
  await save()
  const record = 'default:REACT_QUERY_OFFLINE_CACHE'
  const query = window.localStorage.getItem(`${record}:["shelves"]`)?.replace('string:', '')
  window.localStorage.clear()
  window.localStorage.setItem(record, `string:{"buster":"1.0 (1)","clientState":{"queries":[${query}]}}`)
  expect(await restore()).toEqual(shelves)
})

test('stores the ten newest playlists, and writes only those that are new', async () => {
  const keyOf = (seriesId: number) => queryKeys.series.playlistItems('u1', seriesId, 'v4').queryKey
  const response = queryClient.getQueryData(queryKey)
  const open = (seriesId: number) =>
    queryClient.setQueryData(keyOf(seriesId), response, { updatedAt: Date.now() + seriesId })
  for (let seriesId = 1; seriesId <= 12; seriesId++) open(seriesId)
  await save()
  const write = jest.spyOn(Storage.prototype, 'setItem')
  open(13)
  await save()
  expect(write).toHaveBeenCalledTimes(1)

  expect(await restore()).toEqual(shelves)
  const restoredIds = Array.from({ length: 14 }, (_, seriesId) => seriesId).filter((id) =>
    queryClient.getQueryData(keyOf(id)),
  )
  expect(restoredIds).toEqual([4, 5, 6, 7, 8, 9, 10, 11, 12, 13])
})

test('restores an invalidated response as invalidated', async () => {
  await save()
  await queryClient.invalidateQueries({ queryKey })
  await save()
  await restore()
  expect(queryClient.getQueryState(queryKey)?.isInvalidated).toBe(true)
})

test('writes an invalidated response only once, after the refetch', async () => {
  const unsubscribe = persistQueryClientSubscribe(options)
  await save()
  const write = jest.spyOn(Storage.prototype, 'setItem')
  let respond = () => {}
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    () =>
      new Promise((resolve) => {
        respond = () => resolve(Response.json(shelves))
      }),
  )
  await queryClient.invalidateQueries({ queryKey })
  const refetch = fetchShelves()
  await jest.advanceTimersByTimeAsync(5000)
  expect(write).not.toHaveBeenCalled()
  respond()
  await refetch
  await jest.advanceTimersByTimeAsync(5000)
  expect(write).toHaveBeenCalledTimes(1)
  unsubscribe()
})

test('restores the other responses if one is invalid', async () => {
  queryClient.setQueryData(['other'], 'not a response')
  await save()
  expect(await restore()).toEqual(shelves)
  expect(queryClient.getQueryData(['other'])).toBeUndefined()
})

test('stores a new response immediately when the app goes to the background', async () => {
  const unsubscribe = persistQueryClientSubscribe(options)
  const newer = { shelves: [{ ...shelves.shelves[0], title: 'Newer' }] }
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(newer))
  await fetchShelves()
  unsubscribe()
  jest.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  document.dispatchEvent(new Event('visibilitychange'))
  expect(await restore()).toEqual(newer)
})

test('keeps the last response after failed refetches', async () => {
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({}, { status: 500 }))
  await fetchShelves()
  await save()
  expect(await restore()).toEqual(shelves)
})

test.each([
  { isOnline: true, calls: 4 },
  { isOnline: false, calls: 1 },
])('sends a request without a response $calls times (online: $isOnline)', async (given) => {
  queryClient.clear()
  const fetch = jest
    .spyOn(globalThis, 'fetch')
    .mockReset()
    .mockRejectedValue(new TypeError('Failed to fetch'))
  onlineManager.setOnline(given.isOnline)
  void fetchShelves()
  await jest.advanceTimersByTimeAsync(oneMinute)
  onlineManager.setOnline(true)
  expect(fetch).toHaveBeenCalledTimes(given.calls)
})

test('never stores mutations, which can contain passwords', async () => {
  queryClient.getMutationCache().build(
    queryClient,
    {},
    {
      ...{ context: undefined, data: undefined, error: null, failureCount: 0, failureReason: null },
      ...{ isPaused: true, status: 'pending', submittedAt: 0, variables: { password: 'open sesame' } },
    },
  )
  await save()
  expect(JSON.stringify({ ...window.localStorage })).not.toContain('open sesame')
})
