import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait } from '@/platform/wait'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { markProgressAsUntold } from '@/state/slices/sessionSlice'
import { clearStore, viewerChanged } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { askForProgress, refreshSeriesProgress, sendMissedProgress } from './refreshSeriesProgress'
import { updateSeriesProgress } from './updateSeriesProgress'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))

const reports: { currentEpisodeNumber: number }[] = []
let answers: (Response | undefined)[]

beforeEach(() => {
  store.dispatch(clearStore())
  reports.length = 0
  window.fetch = jest.fn(async (url: string, init: RequestInit) => {
    if (String(url).includes('/update')) reports.push(JSON.parse(String(init.body)))
    if (!String(url).includes('/progress/all')) return new Response('OK')
    const answer = answers.shift()
    if (!answer) throw new TypeError('Failed to fetch')
    return answer
  }) as unknown as typeof fetch
})

const placeAt = (currentEpisodeNumber: number, currentPosition = 0) => ({
  currentEpisodeNumber,
  currentPosition,
  currentEpisodeId: 70 + currentEpisodeNumber,
})
const tell = (episodeNumber: number) => ({ 7: placeAt(episodeNumber) as SeriesProgress })
const watch = (episodeNumber: number, position = 0) =>
  updateSeriesProgress({
    eventType: 'episode-position',
    seriesId: 7,
    seriesSlug: 'moonbound_qnv',
    branchId: 3,
    branchName: 'original',
    ...placeAt(episodeNumber, position),
  })
const heldEpisode = () => store.getState().seriesProgress[7]?.currentEpisodeNumber
const sentEpisodes = () => reports.map(({ currentEpisodeNumber }) => currentEpisodeNumber)

it('replaces what the device holds, but for what has changed since the service was asked', () => {
  const playlistOf = (seriesId: number) => queryKeys.series.playlistItems('', seriesId, 'v4').queryKey
  const playlist = { playlistItems: [{ data: { id: 81, protectedStreamUrl: '' } }] }
  for (const seriesId of [7, 8]) queryClient.setQueryData(playlistOf(seriesId), { body: playlist })
  const choose = (seriesId: number, isAutoUnlock: boolean) =>
    store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock }))
  choose(1, true)
  choose(2, true)
  const asked = store.getState()
  choose(2, false)
  choose(3, true)

  const seriesInProgress = { 8: { currentEpisodeId: 81 } as SeriesProgress }
  refreshSeriesProgress({ asked, seriesInProgress, seriesIdsThatWereMigrated: [7] })
  expect(Object.keys(store.getState().seriesProgress)).toEqual(['2', '3', '8'])
  expect(queryClient.getQueryData(playlistOf(7))).toBeUndefined()
  // The episode was unlocked elsewhere.
  expect(queryClient.getQueryState(playlistOf(8))?.isInvalidated).toBe(true)
})

it('sends nothing before the service has told, and then what it lacks', async () => {
  const asked = store.getState()
  watch(1)
  watch(6)
  await wait(10)
  expect(sentEpisodes()).toEqual([])
  refreshSeriesProgress({ asked, seriesInProgress: tell(5) })
  await wait(10)
  expect([heldEpisode(), sentEpisodes()]).toEqual([6, [6]])

  // The next answer was under way while the viewer went on.
  const askedAgain = store.getState()
  watch(7)
  watch(8)
  await wait(10)
  refreshSeriesProgress({ asked: askedAgain, seriesInProgress: tell(7) })
  expect([heldEpisode(), sentEpisodes()]).toEqual([8, [6, 7, 8]])
})

it('knows its own reports again, though the service gets them after it has told', () => {
  jest.mocked(window.fetch).mockReturnValue(new Promise(() => {}))
  refreshSeriesProgress({ asked: store.getState(), seriesInProgress: {} })
  watch(1)
  watch(4)
  for (const seriesInProgress of [{}, tell(1)]) {
    store.dispatch(markProgressAsUntold())
    refreshSeriesProgress({ asked: store.getState(), seriesInProgress })
  }
  expect(heldEpisode()).toBe(4)
})

it.each([
  { title: 'the app was left', turn: markProgressAsUntold },
  { title: 'another viewer came', turn: viewerChanged },
])('an answer from before $title counts no more', ({ turn }) => {
  const asked = store.getState()
  store.dispatch(turn())
  refreshSeriesProgress({ asked, seriesInProgress: tell(5) })
  expect(heldEpisode()).toBeUndefined()
  expect(store.getState().session.isProgressTold).toBe(false)
})

it.each([
  { title: 'tells', answer: () => Response.json(tell(5)), held: 5, sent: [] },
  {
    title: 'tells numbers as text',
    answer: () => Response.json({ 7: { currentEpisodeId: '75', currentEpisodeNumber: '5' } }),
    held: 5,
    sent: [],
  },
  {
    title: 'has no such route',
    answer: () => Response.json('Not found', { status: 404 }),
    held: 2,
    sent: [2],
  },
  {
    title: 'says so with a page',
    answer: () => new Response('<html>Not found</html>', { status: 404 }),
    held: 2,
    sent: [2],
  },
  { title: 'tells something else', answer: () => Response.json([1, 2]), held: 2, sent: [2] },
])('a service that $title is asked until it answers', async ({ answer, held, sent }) => {
  jest.useFakeTimers()
  answers = [undefined, new Response('', { status: 503 }), answer()]
  const stop = askForProgress()
  watch(2)
  await jest.advanceTimersByTimeAsync(2000)
  expect([heldEpisode(), sentEpisodes()]).toEqual([held, sent])
  expect(answers).toEqual([])
  stop()
  jest.useRealTimers()
})

it('hears the service before it sends what that has missed, and asks nothing when that is nothing', async () => {
  answers = [Response.json(tell(1))]
  watch(3)
  await sendMissedProgress()
  expect(sentEpisodes()).toEqual([3])
  await sendMissedProgress()
  expect(jest.mocked(window.fetch).mock.calls.filter(([url]) => String(url).includes('/all'))).toHaveLength(1)
})
