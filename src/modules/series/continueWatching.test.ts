import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait } from '@/platform/wait'
import {
  replaceLocalSeriesProgress,
  updateAutoUnlock,
  updateLocalSeriesProgress,
} from '@/state/slices/seriesProgressSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { addSeriesToContinueWatching, hasUserStartedSeries, refreshSeriesProgress } from './continueWatching'
import { updateSeriesProgress } from './updateSeriesProgress'

const shelvesKey = [...queryKeys.shelves.all._def, 'en']
const countReports = () =>
  jest.mocked(window.fetch).mock.calls.filter(([url]) => String(url).includes('/progress/')).length
const areShelvesStale = () => queryClient.getQueryState(shelvesKey)?.isInvalidated

const noon = Date.parse('2030-01-01T12:00:00Z')
const timeAt = (minutes: number) => new Date(noon + minutes * 60_000).toString()

let playlistItems: object[]
let finishProgressRequest: (() => void) | undefined

beforeEach(() => {
  finishProgressRequest = undefined
  store.dispatch(replaceLocalSeriesProgress({}))
  queryClient.setQueryData(shelvesKey, { status: 200 })
  window.fetch = jest.fn(async (url: string) => {
    const { pathname } = new URL(url)
    if (pathname.endsWith('/v1/series/7')) return Response.json({ id: 7, slug: 'moonbound_qnv' })
    if (pathname.endsWith('/playlist')) {
      return Response.json({ playlistItems, branchData: { id: 3, name: 'original' } })
    }
    if (pathname.endsWith('/progress/update')) {
      await new Promise<void>((resolve) => {
        finishProgressRequest = resolve
      })
    }
    return new Response('OK')
  }) as unknown as typeof fetch
})

it('asks for the shelves again only when the service knows of the new series', async () => {
  playlistItems = [
    { type: 'advert', data: {} },
    { type: 'episode', data: { id: 70, number: 0 } },
  ]
  const isDone = addSeriesToContinueWatching(7)
  while (!finishProgressRequest) await new Promise((resolve) => setTimeout(resolve))
  expect(store.getState().seriesProgress[7]).toMatchObject({ currentEpisodeId: 70, branchId: 3 })
  expect(areShelvesStale()).toBe(false)

  finishProgressRequest()
  await isDone
  expect(areShelvesStale()).toBe(true)
})

it('leaves all as it is for a series without an episode', async () => {
  playlistItems = [{ type: 'advert', data: {} }]
  await addSeriesToContinueWatching(7)
  expect(hasUserStartedSeries(7)).toBe(false)
  expect(areShelvesStale()).toBe(false)
})

it('takes over the progress that is newer than its own, and forgets the playlists of moved series', () => {
  const playlistOf = (seriesId: number) => queryKeys.series.playlistItems('user', seriesId, 'v4').queryKey
  for (const seriesId of [7, 8]) queryClient.setQueryData(playlistOf(seriesId), {})
  const touch = (seriesId: number) => store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: true }))
  touch(1)
  touch(2)
  expect(hasUserStartedSeries(1)).toBe(true)
  const progressWhenAsked = store.getState().seriesProgress
  touch(2)
  touch(3)

  refreshSeriesProgress({
    userId: 'user',
    seriesInProgress: { 8: { currentEpisodeId: 81 } as SeriesProgress },
    seriesIdsThatWereMigrated: [7],
    progressWhenAsked,
  })
  expect(Object.keys(store.getState().seriesProgress)).toEqual(['2', '3', '8'])
  const isKept = (key: readonly unknown[]) => queryClient.getQueryData(key) !== undefined
  expect([7, 8].map(playlistOf).map(isKept)).toEqual([false, true])
})

it('keeps what the service has missed, unless that knows of something later, and sends it again', async () => {
  const at = (minutes: number, currentEpisodeId: number) =>
    ({ currentEpisodeId, currentPosition: 0, updatedAt: timeAt(minutes) }) as SeriesProgress
  for (const seriesId of [1, 2, 3, 4, 5]) {
    const newProgress = { ...at(0, 10), isUnsent: seriesId !== 4, branchId: 3, currentPosition: 500 }
    store.dispatch(updateLocalSeriesProgress({ seriesId, seriesSlug: '', newProgress }))
  }
  refreshSeriesProgress({
    userId: 'user',
    // The second is as late as a wrong clock makes it, the third and the fifth were watched elsewhere.
    seriesInProgress: {
      2: at(4, 20),
      3: at(6, 30),
      4: at(-60, 40),
      5: { ...at(1, 50), currentPosition: 900 },
    },
    progressWhenAsked: store.getState().seriesProgress,
  })
  const episodes = Object.values(store.getState().seriesProgress).map((record) => record.currentEpisodeId)
  expect(episodes).toEqual([10, 10, 30, 40, 50])

  while (!finishProgressRequest) await new Promise((resolve) => setTimeout(resolve))
  const sent = jest
    .mocked(window.fetch)
    .mock.calls.map(([url, init]) => [
      new URL(String(url)).pathname.match(/series.*/)?.[0],
      JSON.parse(String(init?.body)),
    ])
  const body = expect.objectContaining({ currentEpisodeId: 10, branchId: 3, currentPosition: 500 })
  expect(sent).toEqual([1, 2].map((seriesId) => [`series/${seriesId}/progress/update`, body]))
})

const placeAt = (currentEpisodeNumber: number, currentPosition: number) => ({
  currentEpisodeNumber,
  currentPosition,
  currentEpisodeId: 70 + currentEpisodeNumber,
})

it.each([
  { title: 'gives way to one further on', known: placeAt(5, 0), begun: placeAt(1, 2000), isKept: false },
  { title: 'gives way to a later moment', known: placeAt(1, 9000), begun: placeAt(1, 2000), isKept: false },
  { title: 'counts when it is further on itself', known: placeAt(5, 0), begun: placeAt(6, 0), isKept: true },
  {
    title: 'counts when the series had been finished',
    known: { ...placeAt(5, 0), isCompleted: true },
    begun: placeAt(1, 0),
    isKept: true,
  },
])('a place from before the service had told one $title', async ({ known, begun, isKept }) => {
  // Another viewer has been told nothing yet.
  store.dispatch(viewerChanged())
  const series = { seriesId: 7, seriesSlug: 'moonbound_qnv', branchId: 3, branchName: 'original' }
  updateSeriesProgress({ eventType: 'episode-position', ...series, ...begun })
  await wait(10)
  expect(countReports()).toBe(0)

  const seriesInProgress = { 7: { ...known, isAutoUnlock: true } as SeriesProgress }
  refreshSeriesProgress({ userId: 'user', seriesInProgress, progressWhenAsked: {} })
  await wait(10)
  expect(store.getState().seriesProgress[7]).toMatchObject({
    ...(isKept ? begun : known),
    isAutoUnlock: true,
  })
  expect(countReports()).toBe(isKept ? 1 : 0)
})

it.each([
  { title: 'is still there', known: placeAt(5, 4000), begun: placeAt(2, 0), isKept: true },
  { title: 'is elsewhere', known: placeAt(7, 0), begun: placeAt(5, 6000), isKept: false },
  { title: 'has been elsewhere, not as far', known: placeAt(3, 0), begun: placeAt(5, 6000), isKept: true },
  {
    title: 'missed what was watched later',
    isUnsent: true,
    known: placeAt(7, 0),
    minutes: -60,
    begun: placeAt(5, 6000),
    isKept: true,
  },
  {
    title: 'missed what was watched before',
    isUnsent: true,
    known: placeAt(7, 0),
    minutes: 60,
    begun: placeAt(5, 6000),
    isKept: false,
  },
])('who goes on from a held place is heard when the service $title', async (circumstances) => {
  const { known, begun, isKept, isUnsent = false, minutes = 0 } = circumstances
  store.dispatch(viewerChanged())
  const newProgress = { ...placeAt(5, 4000), isUnsent, updatedAt: timeAt(0) }
  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress }))
  const progressWhenAsked = store.getState().seriesProgress
  const series = { seriesId: 7, seriesSlug: 'moonbound_qnv', branchId: 3, branchName: 'original' }
  for (const currentPosition of [begun.currentPosition, begun.currentPosition + 1])
    updateSeriesProgress({ eventType: 'episode-position', ...series, ...begun, currentPosition })
  await wait(10)
  expect(countReports()).toBe(0)

  const seriesInProgress = { 7: { ...known, updatedAt: timeAt(minutes) } as SeriesProgress }
  refreshSeriesProgress({ userId: 'user', seriesInProgress, progressWhenAsked })
  await wait(10)
  const { currentEpisodeId, wentOnFrom } = store.getState().seriesProgress[7] ?? {}
  expect(currentEpisodeId).toBe((isKept ? begun : known).currentEpisodeId)
  expect(wentOnFrom).toBeUndefined()
  expect(countReports()).toBe(isKept ? 1 : 0)
})
