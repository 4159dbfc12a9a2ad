import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait } from '@/platform/network/wait'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { clearStore, viewerChanged } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import {
  expireOldProgress,
  refreshSeriesProgress,
  requestProgress,
  sendMissedProgress,
} from './refreshSeriesProgress'
import { updateSeriesProgress } from './updateSeriesProgress'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))

const reports: { currentEpisodeNumber: number }[] = []
let responses: (Response | undefined)[]
let shelves: object

beforeEach(() => {
  store.dispatch(clearStore())
  reports.length = 0
  shelves = { shelves: [] }
  window.fetch = jest.fn(async (url: string, init: RequestInit) => {
    if (String(url).includes('/update')) reports.push(JSON.parse(String(init.body)))
    if (String(url).includes('/shelves')) return Response.json(shelves)
    if (!String(url).includes('/progress/all')) return new Response('OK')
    const response = responses.shift()
    if (!response) throw new TypeError('Failed to fetch')
    return response
  }) as unknown as typeof fetch
})

const placeAt = (currentEpisodeNumber: number, currentPosition = 0) => ({
  currentEpisodeNumber,
  currentPosition,
  currentEpisodeId: 70 + currentEpisodeNumber,
})
const progressAt = (episodeNumber: number) => ({ 7: placeAt(episodeNumber) as SeriesProgress })
const watch = (episodeNumber: number, position = 0) =>
  updateSeriesProgress({
    eventType: 'episode-position',
    seriesId: 7,
    seriesSlug: 'moonbound_qnv',
    branchId: 3,
    branchName: 'original',
    ...placeAt(episodeNumber, position),
  })
const storedEpisode = () => store.getState().seriesProgress[7]?.currentEpisodeNumber
const sentEpisodes = () => reports.map(({ currentEpisodeNumber }) => currentEpisodeNumber)

it('replaces the stored progress, except for changes since the request', () => {
  const playlistOf = (seriesId: number) => queryKeys.series.playlistItems('', seriesId, 'v4').queryKey
  const playlist = { playlistItems: [{ data: { id: 81, protectedStreamUrl: '' } }] }
  for (const seriesId of [7, 8]) queryClient.setQueryData(playlistOf(seriesId), { body: playlist })
  const choose = (seriesId: number, isAutoUnlock: boolean) =>
    store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock }))
  choose(1, true)
  choose(2, true)
  const stateAtRequest = store.getState()
  choose(2, false)
  choose(3, true)

  const seriesInProgress = { 8: { currentEpisodeId: 81 } as SeriesProgress }
  refreshSeriesProgress({ stateAtRequest, seriesInProgress, seriesIdsThatWereMigrated: [7] })
  expect(Object.keys(store.getState().seriesProgress)).toEqual(['2', '3', '8'])
  expect(queryClient.getQueryData(playlistOf(7))).toBeUndefined()
  // The viewer has watched episode 81 elsewhere, so the cached playlist, in which it is locked, is outdated.
  expect(queryClient.getQueryState(playlistOf(8))?.isInvalidated).toBe(true)
})

it('sends progress only after the service has responded, and only if the response lacks it', async () => {
  const stateAtRequest = store.getState()
  watch(1)
  watch(6)
  await wait(10)
  expect(sentEpisodes()).toEqual([])
  refreshSeriesProgress({ stateAtRequest, seriesInProgress: progressAt(5) })
  await wait(10)
  expect([storedEpisode(), sentEpisodes()]).toEqual([6, [6]])

  // The viewer continues watching until the next response.
  const stateAtNextRequest = store.getState()
  watch(7)
  watch(8)
  await wait(10)
  refreshSeriesProgress({ stateAtRequest: stateAtNextRequest, seriesInProgress: progressAt(7) })
  expect([storedEpisode(), sentEpisodes()]).toEqual([8, [6, 8]])
})

it('keeps progress whose reports the service receives after it has returned its progress', () => {
  jest.mocked(window.fetch).mockReturnValue(new Promise(() => {}))
  refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: {} })
  watch(1)
  watch(4)
  for (const seriesInProgress of [{}, progressAt(1)]) {
    store.dispatch(expireProgress('unknown'))
    refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress })
  }
  expect(storedEpisode()).toBe(4)
})

it.each([
  { title: 'the app returned to the foreground', turn: () => expireProgress('unknown') },
  { title: 'another viewer signed in', turn: viewerChanged },
])('ignores the response to a request that was sent before $title', ({ turn }) => {
  const stateAtRequest = store.getState()
  store.dispatch(turn())
  refreshSeriesProgress({ stateAtRequest, seriesInProgress: progressAt(5) })
  expect(storedEpisode()).toBeUndefined()
  expect(store.getState().session.progressStatus).toBe('unknown')
})

const notFound = () => Response.json('Not found', { status: 404 })
const notFoundPage = () => new Response('<html>Not found</html>', { status: 404 })

it.each([
  { title: 'progress', response: () => Response.json(progressAt(5)), stored: 5, sent: [] },
  {
    title: 'progress with numbers as strings',
    response: () => Response.json({ 7: { currentEpisodeId: '75', currentEpisodeNumber: '5' } }),
    stored: 5,
    sent: [],
  },
  {
    title: 'progress with the shelves only',
    response: notFound,
    seriesInProgress: progressAt(5),
    stored: 5,
    sent: [],
  },
  { title: 'no progress', response: notFound, stored: 2, sent: [2] },
  { title: 'a page instead of progress', response: notFoundPage, stored: 2, sent: [2] },
  { title: 'an invalid body', response: () => Response.json([1, 2]), stored: 2, sent: [2] },
])('repeats the request until a service responds that returns $title', async (row) => {
  jest.useFakeTimers()
  responses = [undefined, new Response('', { status: 503 }), row.response()]
  shelves = { shelves: [], seriesInProgress: row.seriesInProgress }
  const stop = requestProgress()
  watch(2)
  await jest.advanceTimersByTimeAsync(2000)
  expect([storedEpisode(), sentEpisodes()]).toEqual([row.stored, row.sent])
  expect(responses).toEqual([])
  stop()
  jest.useRealTimers()
})

it('spares a service that stays unreachable: the retry delay grows to 30 s', async () => {
  jest.useFakeTimers()
  responses = []
  const stop = requestProgress()
  await jest.advanceTimersByTimeAsync(120_000)
  const requests = jest.mocked(window.fetch).mock.calls.length
  await jest.advanceTimersByTimeAsync(60_000)
  expect(jest.mocked(window.fetch).mock.calls.length - requests).toBe(2)
  stop()
  jest.useRealTimers()
})

it("requests the service's progress before it sends unsent progress", async () => {
  responses = [Response.json(progressAt(1))]
  watch(3)
  await sendMissedProgress()
  expect(sentEpisodes()).toEqual([3])
  await sendMissedProgress()
  expect(jest.mocked(window.fetch).mock.calls.filter(([url]) => String(url).includes('/all'))).toHaveLength(1)
})

it('delays reports until newer progress has arrived, if a series is opened long after the last response', async () => {
  jest.useFakeTimers()
  const statusAfter = (ms: number) => {
    jest.advanceTimersByTime(ms)
    expireOldProgress()
    return store.getState().session.progressStatus
  }
  await refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: progressAt(1) })
  expect([statusAfter(10_000), statusAfter(10_000)]).toEqual(['current', 'old'])
  watch(2)
  await jest.advanceTimersByTimeAsync(100)
  expect(sentEpisodes()).toEqual([])

  await refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: progressAt(5) })
  expect([storedEpisode(), sentEpisodes()]).toEqual([5, []])
  jest.useRealTimers()
})
