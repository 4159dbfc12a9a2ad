import { AppState } from 'react-native'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { resetRetryQueue } from '@/client/testRetryQueue'
import type { SeriesProgress } from '@/contract/records/progress'
import { chooseAutoUnlock, updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { clearStore, setUser, type UserRecord, viewerChanged } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { expireOldProgress } from './storeResponse'
import {
  flushProgress,
  refreshSeriesProgress,
  resumeSync,
  sendUnsentProgress,
  syncProgress,
} from './syncProgress'
import { updateSeriesProgress } from './updateSeriesProgress'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))

const reports: { currentEpisodeNumber: number; hasOpenedEpisode: boolean }[] = []
/** The service's responses to requests for progress. Undefined simulates a lost connection. */
let respondWithProgress: () => Response | undefined
let respondWithShelves: () => Response | undefined
/** The service fails for each report of this series. */
const REFUSED_SERIES_ID = 8
let viewers = 0

beforeEach(() => {
  jest.useFakeTimers()
  resetRetryQueue()
  store.dispatch(clearStore())
  store.dispatch(setUser({ userId: `viewer${viewers++}`, providerData: [] as object[] } as UserRecord))
  reports.length = 0
  respondWithProgress = () => undefined
  respondWithShelves = () => undefined
  window.fetch = jest.fn(async (url: string, init: RequestInit) => {
    const isShelves = url.includes('/shelves')
    if (isShelves || url.includes('/progress/all')) {
      const response = isShelves ? respondWithShelves() : respondWithProgress()
      if (!response) throw new TypeError('Failed to fetch')
      return response
    }
    if (url.includes(`/series/${REFUSED_SERIES_ID}/`)) return new Response('', { status: 500 })
    if (url.includes('/update'))
      reports.push({ ...JSON.parse(String(init.body)), hasOpenedEpisode: !url.includes('/position/') })
    return new Response('OK')
  }) as unknown as typeof fetch
})
afterEach(async () => {
  // Let requests without a response time out, because later reports of the series wait for them.
  await jest.advanceTimersByTimeAsync(60_000)
  jest.useRealTimers()
})

const placeAt = (currentEpisodeNumber: number, currentPosition = 0) => ({
  currentEpisodeNumber,
  currentPosition,
  currentEpisodeId: 70 + currentEpisodeNumber,
})
const progressAt = (episodeNumber: number) => ({ 7: placeAt(episodeNumber) as SeriesProgress })
const watch = (
  episodeNumber: number,
  position = 0,
  seriesId = 7,
  eventType: 'episode-position' | 'series-progress' = 'episode-position',
) =>
  updateSeriesProgress({
    eventType,
    seriesId,
    seriesSlug: 'moonbound_qnv',
    branchId: 3,
    branchName: 'original',
    ...placeAt(episodeNumber, position),
  })
const settle = () => jest.advanceTimersByTimeAsync(10)
const storedEpisode = () => store.getState().seriesProgress[7]?.currentEpisodeNumber
const sentEpisodes = () => reports.map(({ currentEpisodeNumber }) => currentEpisodeNumber)

it('replaces the stored progress, except for changes since the request', () => {
  const { userId } = store.getState().user
  const playlistOf = (seriesId: number) => queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey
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
  await settle()
  expect(sentEpisodes()).toEqual([])
  refreshSeriesProgress({ stateAtRequest, seriesInProgress: progressAt(5) })
  await settle()
  expect([storedEpisode(), sentEpisodes()]).toEqual([6, [6]])
  respondWithProgress = () => Response.json(progressAt(6))
  await jest.advanceTimersByTimeAsync(1000)

  // The viewer continues watching until the next response.
  const stateAtNextRequest = store.getState()
  watch(7)
  watch(8)
  await settle()
  refreshSeriesProgress({ stateAtRequest: stateAtNextRequest, seriesInProgress: progressAt(7) })
  expect([storedEpisode(), sentEpisodes()]).toEqual([8, [6, 8]])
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

it.each([
  { title: 'progress', response: progressAt(5), stored: 5, sent: [] },
  {
    title: 'progress with numbers as strings',
    response: { 7: { currentEpisodeId: '75', currentEpisodeNumber: '5' } },
    stored: 5,
    sent: [],
  },
  { title: 'no progress', response: {}, stored: 2, sent: [2] },
])('repeats the request until the service responds with $title', async ({ response, stored, sent }) => {
  const failures = [undefined, new Response('', { status: 503 })]
  respondWithProgress = () => (failures.length > 0 ? failures.shift() : Response.json(response))
  void syncProgress()
  watch(2)
  await jest.advanceTimersByTimeAsync(10_000)
  expect([storedEpisode(), sentEpisodes()]).toEqual([stored, sent])
})

const page = '<html>Sorry</html>'
it.each([
  { failure: 'status 500', respond: () => Response.json({}, { status: 500 }) },
  { failure: 'status 401', respond: () => Response.json({}, { status: 401 }) },
  { failure: 'status 404', respond: () => Response.json('Not found', { status: 404 }) },
  { failure: 'a page with status 200', respond: () => new Response(page) },
  { failure: 'a page with status 503', respond: () => new Response(page, { status: 503 }) },
  { failure: 'an invalid body', respond: () => Response.json([1, 2]) },
])('takes the progress from the shelves if the progress route returns $failure', async ({ respond }) => {
  respondWithProgress = respond
  respondWithShelves = () => Response.json({ shelves: [], seriesInProgress: progressAt(5) })
  void syncProgress()
  await jest.advanceTimersByTimeAsync(1000)
  expect(storedEpisode()).toBe(5)
  watch(6)
  await settle()
  expect(sentEpisodes()).toEqual([6])
})

const countRequests = () => jest.mocked(window.fetch).mock.calls.length

it('repeats a failed report with few requests if the service returns no progress', async () => {
  respondWithProgress = () => Response.json('Not found', { status: 404 })
  respondWithShelves = () => Response.json({ shelves: [] })
  void syncProgress()
  await jest.advanceTimersByTimeAsync(1000)
  const before = countRequests()
  jest.mocked(window.fetch).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  watch(2)
  await jest.advanceTimersByTimeAsync(60_000)
  expect(sentEpisodes()).toEqual([2])
  expect(countRequests() - before).toBeLessThan(6)
})

it('sends few requests during an outage, and the latest progress after it', async () => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  const respond = jest.mocked(window.fetch).getMockImplementation() as typeof fetch
  jest.mocked(window.fetch).mockImplementation(async () => new Response('', { status: 503 }))
  for (let minute = 0; minute < 8; minute++) {
    const before = countRequests()
    for (let second = 0; second < 60; second += 5) {
      watch(2, 60_000 * minute + 1000 * second)
      await jest.advanceTimersByTimeAsync(5000)
    }
    if (minute > 0) expect(countRequests() - before).toBeLessThanOrEqual(5)
  }
  respondWithShelves = () => Response.json({ shelves: [], seriesInProgress: progressAt(1) })
  jest.mocked(window.fetch).mockImplementation(respond)
  await jest.advanceTimersByTimeAsync(120_000)
  expect(reports).toMatchObject([{ currentPosition: 475_000 }])
})

it('stops repeating a report that keeps failing, until there is newer progress', async () => {
  respondWithProgress = () => Response.json({})
  await syncProgress()
  watch(1, 0, REFUSED_SERIES_ID)
  await jest.advanceTimersByTimeAsync(120_000)
  const before = countRequests()
  await jest.advanceTimersByTimeAsync(600_000)
  expect(countRequests()).toBe(before)
  watch(2, 0, REFUSED_SERIES_ID)
  await jest.advanceTimersByTimeAsync(600_000)
  expect(countRequests()).toBe(before + 2)
})

it('requests the progress immediately for a player that opens between two retries', async () => {
  void syncProgress()
  await jest.advanceTimersByTimeAsync(120_000)
  respondWithProgress = () => Response.json(progressAt(5))
  void syncProgress()
  await settle()
  expect(storedEpisode()).toBe(5)
})

it('sends the progress of a series immediately, although the service fails for another one', async () => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  watch(1, 0, REFUSED_SERIES_ID)
  await jest.advanceTimersByTimeAsync(120_000)
  watch(2)
  await settle()
  watch(3)
  await settle()
  expect(sentEpisodes()).toEqual([2, 3])
})

it('keeps newer progress from another device if the connection returns in the background', async () => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  respondWithProgress = () => undefined
  jest.mocked(window.fetch).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  watch(2)
  await settle()
  respondWithProgress = () => Response.json(progressAt(5))
  const appState = jest.spyOn(AppState, 'currentState', 'get').mockReturnValue('background')
  void resumeSync()
  await settle()
  expect([storedEpisode(), sentEpisodes()]).toEqual([5, []])
  appState.mockRestore()
})

it('reports to a slow service while the viewer watches on, although a report has failed', async () => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  const respond = jest.mocked(window.fetch).getMockImplementation() as typeof fetch
  jest.mocked(window.fetch).mockImplementation(async (...request) => {
    await new Promise((resolve) => setTimeout(resolve, 6000))
    return respond(...request)
  })
  jest.mocked(window.fetch).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  for (let position = 0; position < 60_000; position += 5000) {
    watch(2, position)
    await jest.advanceTimersByTimeAsync(5000)
  }
  expect(reports.length).toBeGreaterThan(3)
})

it('soon retries requests that get no response, because the connection may return unnoticed', async () => {
  void syncProgress()
  await jest.advanceTimersByTimeAsync(300_000)
  respondWithProgress = () => Response.json(progressAt(5))
  respondWithShelves = () => Response.json({ shelves: [], seriesInProgress: progressAt(5) })
  await jest.advanceTimersByTimeAsync(15_000)
  expect(storedEpisode()).toBe(5)
})

it('soon retries a new request, although a report that keeps failing is retried later', async () => {
  respondWithProgress = () => Response.json({})
  await syncProgress()
  watch(1, 0, REFUSED_SERIES_ID)
  await jest.advanceTimersByTimeAsync(10_000)
  respondWithProgress = () => undefined
  void syncProgress()
  await settle()
  respondWithProgress = () => Response.json(progressAt(5))
  respondWithShelves = () => Response.json({ shelves: [], seriesInProgress: progressAt(5) })
  await jest.advanceTimersByTimeAsync(15_000)
  expect(storedEpisode()).toBe(5)
})

it('first sends the series that was watched first', async () => {
  watch(1, 0, 9)
  await jest.advanceTimersByTimeAsync(1000)
  watch(2)
  respondWithProgress = () => Response.json({})
  const respond = jest.mocked(window.fetch).getMockImplementation() as typeof fetch
  jest.mocked(window.fetch).mockImplementation(async (url, init) => {
    if (String(url).includes('/series/9/')) await new Promise((resolve) => setTimeout(resolve, 1000))
    return respond(url, init)
  })
  void syncProgress()
  await jest.advanceTimersByTimeAsync(2000)
  expect(sentEpisodes()).toEqual([1, 2])
})

it("doesn't send the next viewer's progress before the service has returned theirs", async () => {
  watch(2)
  jest.mocked(window.fetch).mockImplementationOnce(() => new Promise(() => {}))
  void flushProgress()
  await jest.advanceTimersByTimeAsync(1000)
  store.dispatch(viewerChanged())
  store.dispatch(setUser({ userId: `viewer${viewers++}`, providerData: [] as object[] } as UserRecord))
  watch(3)
  await jest.advanceTimersByTimeAsync(20_000)
  expect(sentEpisodes()).toEqual([])
})

it.each([
  { title: 'sends the latest progress again', response: progressAt(2), episodes: [3, 3, 3] },
  { title: 'keeps newer progress from another device', response: progressAt(5), episodes: [5, 3] },
])('$title if the response to an earlier report is late', async ({ response, episodes }) => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  let respond = (_: Response) => {}
  jest.mocked(window.fetch).mockImplementationOnce(() => new Promise((resolve) => (respond = resolve)))
  watch(2)
  await settle()
  watch(3)
  await sendUnsentProgress()
  respondWithProgress = () => Response.json(response)
  // The system has suspended the app in the background until now.
  respond(new Response('OK'))
  await settle()
  expect([storedEpisode(), ...sentEpisodes()]).toEqual(episodes)
})

it('sends the latest progress again if one of two reports from the same millisecond is late', async () => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  let respond = (_: Response) => {}
  jest.mocked(window.fetch).mockImplementationOnce(() => new Promise((resolve) => (respond = resolve)))
  watch(2)
  await sendUnsentProgress()
  watch(3)
  await sendUnsentProgress()
  respondWithProgress = () => Response.json(progressAt(2))
  respond(new Response('OK'))
  await settle()
  expect([storedEpisode(), ...sentEpisodes()]).toEqual([3, 2, 3, 3])
})

it.each([
  { title: 'keeps newer progress from another device', response: progressAt(5), stored: 5 },
  { title: 'sends nothing that could replace it', response: undefined, stored: 2 },
])('$title if the viewer signs out right after a restart', async ({ response, stored }) => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  // The app closes before the response arrives.
  jest.mocked(window.fetch).mockImplementationOnce(() => new Promise(() => {}))
  watch(2)
  await settle()
  store.dispatch(expireProgress('unknown'))
  respondWithProgress = () => response && Response.json(response)
  void flushProgress()
  await jest.advanceTimersByTimeAsync(3000)
  expect([storedEpisode(), sentEpisodes()]).toEqual([stored, []])
})

it("requests the service's progress before it sends unsent progress", async () => {
  const respond = jest.fn(() => Response.json(progressAt(1)))
  watch(3)
  await settle()
  respondWithProgress = respond
  await flushProgress()
  expect(sentEpisodes()).toEqual([3])
  await flushProgress()
  expect(respond).toHaveBeenCalledTimes(1)
})

it('turns auto-unlock off in the service before a sign-out if this failed in an earlier launch', async () => {
  store.dispatch(chooseAutoUnlock({ seriesId: 7, isOn: false }))
  store.dispatch(chooseAutoUnlock({ seriesId: 9, isOn: true }))
  await flushProgress()
  expect(reports).toMatchObject([{ seriesId: 7, autoUnlock: false }])
})

it('repeats a report when the app goes to the background before the response has arrived', async () => {
  respondWithProgress = () => Response.json(progressAt(1))
  await syncProgress()
  jest.mocked(window.fetch).mockImplementationOnce(() => new Promise(() => {}))
  watch(2)
  await settle()
  void sendUnsentProgress()
  await settle()
  expect(sentEpisodes()).toEqual([2])
})

describe('after a report that gets no response', () => {
  beforeEach(async () => {
    respondWithProgress = () => Response.json(progressAt(1))
    await syncProgress()
    jest.mocked(window.fetch).mockImplementationOnce(() => new Promise(() => {}))
    watch(2, 0, 7, 'series-progress')
    await settle()
    watch(3)
    watch(4)
    await settle()
    expect(sentEpisodes()).toEqual([])
  })

  it('sends the latest progress immediately when the app goes to the background', async () => {
    const before = countRequests()
    void sendUnsentProgress()
    await settle()
    expect(sentEpisodes()).toEqual([4])
    expect(countRequests()).toBe(before + 1)
  })

  it('keeps the latest progress if the service receives the report after a later one', async () => {
    await jest.advanceTimersByTimeAsync(11_000)
    expect(sentEpisodes()).toEqual([4])
    store.dispatch(expireProgress('unknown'))
    respondWithProgress = () => Response.json(progressAt(2))
    await syncProgress()
    expect([storedEpisode(), sentEpisodes()]).toEqual([4, [4, 4]])
  })

  it('reports again that the viewer has opened an episode', async () => {
    store.dispatch(expireProgress('unknown'))
    await syncProgress()
    expect(reports).toMatchObject([{ hasOpenedEpisode: true }])
    watch(4, 5000)
    await settle()
    expect(reports).toMatchObject([{}, { hasOpenedEpisode: false }])
  })

  it('sends the latest progress before another viewer signs in', async () => {
    await flushProgress()
    expect(sentEpisodes()).toEqual([4])
  })

  it("doesn't change the progress of another viewer who has signed in since", async () => {
    store.dispatch(viewerChanged())
    refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: progressAt(8) })
    await jest.advanceTimersByTimeAsync(11_000)
    expect([storedEpisode(), sentEpisodes()]).toEqual([8, []])
  })
})

it('delays reports until newer progress has arrived, if a series is opened long after the last response', async () => {
  const statusAfter = (ms: number) => {
    // Simulates a device that has slept: the clock has changed, but no timer has run.
    jest.setSystemTime(Date.now() + ms)
    expireOldProgress()
    return store.getState().session.progressStatus
  }
  const respond = () =>
    refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: progressAt(1) })
  await respond()
  expect(statusAfter(10_000)).toBe('current')
  // An open player ignores this response, so it doesn't count.
  await respond()
  expect(statusAfter(10_000)).toBe('old')
  watch(2)
  await jest.advanceTimersByTimeAsync(100)
  expect(sentEpisodes()).toEqual([])

  await refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: progressAt(5) })
  expect([storedEpisode(), sentEpisodes()]).toEqual([5, []])
})
