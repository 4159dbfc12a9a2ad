import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { resetRetryQueue } from '@/client/testRetryQueue'
import { iterableInitializer } from '@/modules/crm'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { refreshSeriesProgress } from './syncProgress'
import { type SeriesProgressReport, updateSeriesProgress } from './updateSeriesProgress'

jest.mock('@/analytics/sendErrorToSentry')
jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const requests: { path: string; body: object }[] = []
let isOnline = true
let status = 200
let untilResponse: Promise<void> | undefined
let viewers = 0

const report: SeriesProgressReport = {
  eventType: 'series-progress',
  seriesId: 7,
  seriesSlug: 'moonbound_qnv',
  currentEpisodeId: 71,
  currentEpisodeNumber: 1,
  currentPosition: 1000,
  currentDuration: 9000,
  branchId: 3,
  branchName: 'original',
  metadataTestVariantId: '5',
  metadataTestVariantName: 'red',
}

const recordOf = (seriesId: number) => store.getState().seriesProgress[seriesId]
const settle = () => jest.advanceTimersByTimeAsync(20)
const progressRoute = '/api/qnv/v3/series/7/progress/update'
const positionRoute = '/api/qnv/v3/series/7/progress/position/update'

beforeEach(async () => {
  jest.useFakeTimers()
  resetRetryQueue()
  iterableInitializer.setTrackingEnabled(true)
  isOnline = true
  status = 200
  requests.length = 0
  store.dispatch(setUser({ userId: `viewer${viewers++}`, providerData: [] as object[] } as UserRecord))
  store.dispatch(replaceLocalSeriesProgress({}))
  await refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: {} })
  window.fetch = jest.fn(async (url: string, init: RequestInit) => {
    if (!isOnline) throw new TypeError('Failed to fetch')
    if (init.method === 'GET') return Response.json({})
    requests.push({ path: new URL(url).pathname, body: JSON.parse(String(init.body)) })
    await untilResponse
    return status === 422
      ? Response.json({ reason: 'no such episode' }, { status })
      : new Response('OK', { status })
  }) as unknown as typeof fetch
})

it.each<[string, Partial<SeriesProgressReport>, object]>([
  [
    'creates a record',
    {},
    { currentEpisodeId: 71, currentDuration: 9000, isAutoUnlock: null, countdownExpiresAt: null },
  ],
  ['rounds the position, halves up', { currentPosition: 1234.5 }, { currentPosition: 1235 }],
  ['marks the series as unfinished by default', {}, { isCompleted: false }],
  ['marks it as finished', { isCompleted: true }, { isCompleted: true }],
])('%s', (_, change, expected) => {
  updateSeriesProgress({ ...report, ...change })
  expect(recordOf(7)).toMatchObject(expected)
})

it('clears fields that a later report leaves undefined, except for the duration', () => {
  updateSeriesProgress(report)
  const { metadataTestVariantId, metadataTestVariantName, ...plain } = report
  for (const currentDuration of [undefined, 0]) {
    updateSeriesProgress({ ...plain, currentEpisodeId: 72, currentDuration })
    expect(recordOf(7)).toMatchObject({ currentEpisodeId: 72, currentDuration: 9000 })
    expect(recordOf(7)?.metadataTestVariantId).toBeUndefined()
    expect(recordOf(7)?.metadataTestVariantName).toBeUndefined()
  }
})

it('stores a time that can be parsed', () => {
  const before = Date.now()
  updateSeriesProgress(report)
  // `updatedAt` only contains whole seconds.
  expect(Math.floor(before / 1000) * 1000).toBe(Date.parse(recordOf(7)?.updatedAt ?? ''))
})

it('reports a new episode to the progress route and the CRM, and a position to the position route', async () => {
  updateSeriesProgress({ ...report, currentPosition: 1234.5 })
  await settle()
  const { eventType, seriesId, metadataTestVariantId, metadataTestVariantName, ...body } = report
  expect(requests).toContainEqual({
    path: progressRoute,
    body: { ...body, currentPosition: 1235, isCompleted: false },
  })
  expect(requests).toContainEqual({
    path: '/api/qnv/v2/iterable-wrapper/update-user',
    body: { dataFields: { lastActiveSeries: 7, lastActive: expect.any(String) } },
  })

  requests.length = 0
  updateSeriesProgress({ ...report, eventType: 'episode-position' })
  await settle()
  expect(requests.map(({ path }) => path)).toEqual([positionRoute])
})

it('reports a new episode to the progress route again, if the service has failed', async () => {
  status = 500
  updateSeriesProgress(report)
  await settle()
  status = 200
  requests.length = 0
  updateSeriesProgress({ ...report, eventType: 'episode-position', currentPosition: 2000 })
  await jest.advanceTimersByTimeAsync(5000)
  expect(requests.map(({ path }) => path)).toEqual([progressRoute])
})

it('reports a new episode only once, although another browser tab stores progress before the response', async () => {
  let respond = () => {}
  untilResponse = new Promise((resolve) => {
    respond = resolve
  })
  updateSeriesProgress(report)
  await settle()
  store.dispatch(replaceLocalSeriesProgress(structuredClone(store.getState().seriesProgress)))
  respond()
  untilResponse = undefined
  await settle()
  updateSeriesProgress({ ...report, eventType: 'episode-position', currentPosition: 2000 })
  await settle()
  expect(requests.filter(({ path }) => path.includes('/series/')).map(({ path }) => path)).toEqual([
    progressRoute,
    positionRoute,
  ])
})

it("doesn't send the previous episode's duration with a new episode", async () => {
  updateSeriesProgress(report)
  await settle()
  requests.length = 0
  updateSeriesProgress({ ...report, currentEpisodeId: 72, currentPosition: 0, currentDuration: undefined })
  await settle()
  expect(requests.find(({ path }) => path === progressRoute)?.body).not.toHaveProperty('currentDuration')
})

it('ignores a report without a branch', async () => {
  updateSeriesProgress({ ...report, branchId: -1 })
  await settle()
  expect(recordOf(7)).toBeUndefined()
  expect(requests).toEqual([])
})

it('stores the progress if the service cannot be reached', async () => {
  isOnline = false
  updateSeriesProgress(report)
  await settle()
  expect(recordOf(7)?.currentEpisodeId).toBe(71)
  expect(sendErrorToSentry).toHaveBeenCalledWith(
    expect.objectContaining({ name: 'UpdateRemoteProgressError' }),
  )
})

it.each([
  { response: 'none', isUnsent: true },
  { response: 500, isUnsent: true },
  { response: 401, isUnsent: true },
  { response: 429, isUnsent: true },
  { response: 422, isUnsent: false },
])('marks progress as unsent: $isUnsent, after the response $response', async ({ response, isUnsent }) => {
  isOnline = response !== 'none'
  status = Number(response) || 200
  updateSeriesProgress(report)
  await settle()
  expect(Boolean(recordOf(7)?.isUnsent)).toBe(isUnsent)

  isOnline = true
  status = 200
  updateSeriesProgress({ ...report, currentPosition: 2000 })
  await jest.advanceTimersByTimeAsync(1000)
  expect(Boolean(recordOf(7)?.isUnsent)).toBe(false)
})

it('sends the reports of a series one after another, without positions that are outdated by then', async () => {
  const watch = (currentEpisodeId: number, isCompleted = false) =>
    updateSeriesProgress({ ...report, eventType: 'episode-position', currentEpisodeId, isCompleted })
  const reportedEpisodes = () => recordOf(7)?.known?.map(({ currentEpisodeId }) => currentEpisodeId)
  let respond = () => {}
  untilResponse = new Promise((resolve) => {
    respond = resolve
  })
  watch(71)
  await settle()
  watch(72)
  watch(73)
  watch(73, true)
  await settle()
  expect(requests).toMatchObject([{ body: { currentEpisodeId: 71 } }])
  expect(reportedEpisodes()).toEqual([-1, 71])
  expect(recordOf(7)?.isUnsent).toBe(true)

  respond()
  untilResponse = undefined
  await settle()
  expect(requests.slice(1)).toMatchObject([{ body: { currentEpisodeId: 73, isCompleted: true } }])
  expect(reportedEpisodes()).toEqual([73])
  expect(recordOf(7)?.isUnsent).toBe(false)
})

it('keeps the last point that the service has confirmed during hours offline', async () => {
  updateSeriesProgress(report)
  await settle()
  isOnline = false
  for (let position = 0; position < 500; position++) {
    updateSeriesProgress({
      ...report,
      eventType: 'episode-position',
      currentEpisodeId: 72,
      currentPosition: position,
    })
    await settle()
  }
  const { known = [] } = recordOf(7) ?? {}
  expect(known.length).toBeLessThan(30)
  expect(known[0]).toMatchObject({ currentEpisodeId: 71 })
})
