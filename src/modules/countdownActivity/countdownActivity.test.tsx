import { act, render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { activityBridge } from '@/platform/liveActivity/liveActivity'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { ActivityControllerModule } from './activityControllerModule'
import { createsActivityCoverURL } from './activityParams'
import { CountdownTimerActivity } from './CountdownTimerActivity'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: jest.fn() }))
jest.mock('@/client/serviceClient', () => ({
  api: {
    v1: { series: { details: { query: jest.fn() } } },
    v4: { series: { seriesPlaylist: { query: jest.fn() } } },
  },
}))
/** The activities that are running in the mocked native module, by id. */
const mockRunning = new Map<string, string>()
let mockCount = 0
jest.mock('@/platform/liveActivity/liveActivity', () => ({
  hasDynamicIsland: () => false,
  activityBridge: {
    listOfActivities: jest.fn(async () => [...mockRunning].map(([id, data]) => ({ id, data }))),
    start: jest.fn(async (data: string) => {
      const id = String(++mockCount)
      mockRunning.set(id, data)
      return { id, isSuccess: true }
    }),
    update: jest.fn(),
    stop: jest.fn(async (id: string) => mockRunning.delete(id)),
    saveImageToSharedGroup: jest.fn(async () => ({ path: '/shared/cover' })),
    getScreenBrightness: jest.fn(),
  },
}))
const bridge = jest.mocked(activityBridge as NonNullable<typeof activityBridge>)
const details = api.v1.series.details.query as unknown as jest.Mock
const playlist = api.v4.series.seriesPlaylist.query as unknown as jest.Mock

const shown = () =>
  [...mockRunning.values()].map((data) => {
    const { seriesId, episodeId } = JSON.parse(data).series
    return `${seriesId} ${episodeId}`
  })
const inTheEvening = '2030-01-01T20:00:00Z'

/** Starts a countdown. Episode ids consist of the series id and the episode number. */
const startCountdown = (
  seriesId: number,
  episode: number,
  countdownExpiresAt: string | null = inTheEvening,
) =>
  act(async () => {
    const newProgress = {
      currentEpisodeId: seriesId * 100 + episode,
      countdownExpiresAt,
      updatedAt: new Date().toString(),
    }
    store.dispatch(updateLocalSeriesProgress({ seriesId, seriesSlug: '', newProgress }))
    await jest.advanceTimersByTimeAsync(1000)
  })

function returnToApp() {
  for (const state of ['hidden', 'visible'] as const) {
    jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
    document.dispatchEvent(new Event('visibilitychange'))
  }
}

let isInTests = true
const app = (
  <Provider store={store}>
    <CountdownTimerActivity />
  </Provider>
)

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2030-01-01T17:00:00Z') })
  jest.clearAllMocks()
  mockRunning.clear()
  store.dispatch(clearStore())
  isInTests = true
  jest.mocked(useSafeABTest).mockImplementation(() => ({ isVariant: isInTests }) as never)
  details.mockImplementation(async ({ params: { seriesId: id } }) => ({
    status: 200,
    body: { id, slug: `series-${id}`, title: 'Title', coverUrl: 'https://covers.example/1.webp?v=2' },
  }))
  playlist.mockImplementation(async ({ params: { seriesId } }) => ({
    status: 200,
    body: {
      playlistItems: [3, 4, 5].map((number) => ({
        type: 'episode',
        data: { id: seriesId * 100 + number, number, protectedStreamUrl: number === 3 ? 'free' : '' },
      })),
    },
  }))
})
afterEach(() => jest.useRealTimers())

it('shows the countdown that was started last, and follows its changes', async () => {
  const { rerender } = render(app)
  await startCountdown(1, 3)
  expect(shown()).toEqual(['series-1 4'])
  expect(bridge.saveImageToSharedGroup).toHaveBeenCalledWith(
    'https://covers.example/1.webp?v=2&width=200&quality=100',
  )
  const [params = ''] = mockRunning.values()
  expect(JSON.parse(params)).toMatchObject({
    series: { cover: '/shared/cover', currentEpisodeId: 103 },
    unlockedButton: {
      label: 'Watch Now',
      link: expect.stringMatching(/\?seriesId=1&event_source=widget&event_key=widget_watch_now$/),
    },
    translation: { chapter_id: 'Episode 4' },
  })

  // Starting the same countdown again doesn't restart the activity.
  await startCountdown(1, 3)
  expect(bridge.start).toHaveBeenCalledTimes(1)
  await startCountdown(2, 4)
  expect(shown()).toEqual(['series-2 4'])
  await startCountdown(2, 5)
  expect(shown()).toEqual(['series-2 5'])
  // A countdown that has already finished doesn't replace the activity.
  await startCountdown(1, 4, '2030-01-01T10:00:00Z')
  expect(shown()).toEqual(['series-2 5'])

  isInTests = false
  rerender(<Provider store={store}>{<CountdownTimerActivity key="restarted" />}</Provider>)
  await act(() => jest.advanceTimersByTimeAsync(1000))
  expect(shown()).toEqual([])
})

it('retries when the app returns, if the system refused to start the activity in the background', async () => {
  render(app)
  bridge.start.mockRejectedValueOnce(new Error('Target is not foreground'))
  await startCountdown(1, 3)
  expect(shown()).toEqual([])
  returnToApp()
  await act(() => jest.advanceTimersByTimeAsync(1000))
  expect(shown()).toEqual(['series-1 4'])
})

it('starts only one activity if the app returns while it is being started', async () => {
  await startCountdown(3, 3)
  render(app)
  returnToApp()
  await act(() => jest.advanceTimersByTimeAsync(1000))
  expect(shown()).toEqual(['series-3 4'])
})

it('starts only one activity after an outage during which the viewer opened other episodes', async () => {
  const respond = playlist.getMockImplementation()
  playlist.mockImplementation(() => new Promise((_, reject) => setTimeout(reject, 30_000)))
  render(app)
  for (const episode of [3, 4, 4, 5]) await startCountdown(1, episode)
  playlist.mockImplementation(respond)
  await act(() => jest.advanceTimersByTimeAsync(60_000))
  await startCountdown(1, 5)
  expect(shown()).toEqual(['series-1 5'])
  expect(bridge.start).toHaveBeenCalledTimes(1)
})

it('stops the activity when the last countdown is removed', async () => {
  render(app)
  await startCountdown(1, 4)
  await startCountdown(1, 4, null)
  expect(shown()).toEqual([])
})

it.each([
  ['the series is unknown', () => details.mockResolvedValue({ status: 404 })],
  [
    'the episode is not among its episodes',
    () => playlist.mockResolvedValue({ status: 200, body: { playlistItems: [] } }),
  ],
  ['the cover cannot be saved', () => bridge.saveImageToSharedGroup.mockResolvedValueOnce({})],
])('shows no activity if %s', async (_, fail) => {
  fail()
  render(app)
  await startCountdown(1, 4)
  expect(bridge.start).not.toHaveBeenCalled()
})

const params = (seriesId: string, nextReleaseTs: number) =>
  JSON.stringify({ series: { seriesId, nextReleaseTs } })

it('keeps the activity that ends last, and retries a failed initialization', async () => {
  mockRunning
    .set('a', params('first', 1))
    .set('b', params('last', 3))
    .set('c', params('second', 2))
    .set('d', '{')
  const controller = new ActivityControllerModule(bridge)
  bridge.listOfActivities.mockRejectedValueOnce(new Error('busy'))
  await controller.initialize()
  expect(controller.activeActivity).toBeUndefined()
  await controller.initialize()
  expect(controller.activeActivity?.id).toBe('b')
  expect([...mockRunning.keys()]).toEqual(['b', 'd'])
  expect(jest.mocked(trackInfo).mock.calls.map(([name]) => name)).toEqual([
    'activity-controller--init_error',
    'activity-controller-stop_old_activity',
    'activity-controller-stop_success',
    'activity-controller-stop_old_activity',
    'activity-controller-stop_success',
  ])
})

it.each([
  [{ isSuccess: true, brightness: 0.05 }, 0],
  [{ isSuccess: true }, 0],
  [{ isSuccess: true, brightness: 0.1 }, 1],
  [{ isSuccess: false }, 1],
])(
  'decides by the brightness %j whether to alert a viewer who leaves the app',
  async (brightness, alerts) => {
    mockRunning.set('a', params('series', 1))
    const controller = new ActivityControllerModule(bridge)
    await controller.initialize()
    bridge.getScreenBrightness.mockResolvedValue(brightness)
    await controller.alertNotificationForCurrentActivity()
    expect(bridge.update.mock.calls).toEqual(alerts ? [['a', params('series', 1), 'yes']] : [])
  },
)

it('does nothing without a native module', async () => {
  const controller = new ActivityControllerModule(undefined)
  await controller.initialize()
  await controller.runSeriesActivity(1)
  expect(await controller.start({} as never)).toEqual({ isSuccess: false })
  expect(trackInfo).not.toHaveBeenCalled()
})

it('requests covers in another size', () => {
  expect(createsActivityCoverURL({ coverUrl: 'https://a.example/b?width=9&v=1' })).toBe(
    'https://a.example/b?width=9&v=1&quality=95',
  )
  expect(createsActivityCoverURL({})).toBeUndefined()
})
