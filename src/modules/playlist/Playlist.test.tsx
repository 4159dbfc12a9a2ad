import { act, fireEvent, render, screen } from '@testing-library/react'
import type { ComponentProps } from 'react'
import { AppState, type AppStateStatus } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import type { EpisodeGate } from '@/modules/coins'
import { sendEvent } from '@/modules/crm'
import { expireOldProgress, updateSeriesProgress } from '@/modules/series'
import type { SeriesProgressReport } from '@/modules/series/progress/updateSeriesProgress'
import type { PagerProps } from '@/platform/pager/pager.types'
import { findPlayer, getPlayingClips, testPlayers } from '@/platform/video/testVideoPlayer'
import { type PlayerMode, setPlayerMode } from '@/state/slices/playlistSlice'
import { replaceLocalSeriesProgress, updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { setUser, type UserRecord, viewerChanged } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { Playlist, type PlaylistProps } from './Playlist'
import type { Controls } from './player/Controls'
import { makeEpisode, makeEpisodes } from './testEpisodes'

jest.mock('@/analytics/trackInfo')
jest.mock('@/modules/coins', () => ({
  EpisodeGate: (props: ComponentProps<typeof EpisodeGate>) => {
    mockGate = props
  },
  UnlockingLabel: () => null,
}))
jest.mock('@/modules/crm')
jest.mock('@/modules/rateUs', () => ({ useRatingPromptInPlayer: () => () => false }))
jest.mock('@/modules/series', () => ({
  ...jest.requireActual('@/modules/series/progress/resumePoint'),
  updateSeriesProgress: jest.fn((report: SeriesProgressReport) => mockStoreReport(report)),
  expireOldProgress: jest.fn(),
  usePlayerMode: jest.requireActual('@/modules/series/usePlayerMode').usePlayerMode,
  EpisodesList: () => null,
}))
jest.mock('./useNextSeries', () => ({ useNextSeries: () => mockOfferNextSeries }))
jest.mock('./player/Controls', () => ({
  Controls: (props: ComponentProps<typeof Controls>) => {
    mockControls = props
  },
}))
jest.mock('@/flags/useSafeABTest', () => ({
  useSafeABTest: () => ({ payload: { isHorizontalSupportAvailableInApp: true } }),
}))
jest.mock('./movie/useScreenRotation', () => ({ useScreenRotation: () => mockIsRotating }))
jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('expo-router', () => ({
  useNavigation: () => ({
    isFocused: () => mockIsFocused,
    addListener(event: string, listener: () => void) {
      const entry = { event, listener }
      mockFocusListeners.add(entry)
      return () => mockFocusListeners.delete(entry)
    },
  }),
  useFocusEffect: (effect: () => () => void) => {
    const { useEffect, useState } = jest.requireActual<typeof import('react')>('react')
    const [isFocused, setFocused] = useState(true)
    mockSetFocused.add(setFocused)
    useEffect(() => (isFocused ? effect() : undefined), [effect, isFocused])
  },
}))
/** Stores the progress as `updateSeriesProgress` does, but doesn't send it. */
function mockStoreReport({ seriesId, seriesSlug, eventType: _, ...newProgress }: SeriesProgressReport) {
  store.dispatch(updateLocalSeriesProgress({ seriesId, seriesSlug, newProgress }))
}
/** Simulates that another screen opens on top of the player, or closes. */
const mockSetFocused = new Set<(isFocused: boolean) => void>()
const mockFocusListeners = new Set<{ event: string; listener: () => void }>()
let mockIsFocused = true
const setFocused = (isFocused: boolean) =>
  act(() => {
    mockIsFocused = isFocused
    for (const { event, listener } of mockFocusListeners) {
      if (event === (isFocused ? 'focus' : 'blur')) listener()
    }
    for (const set of mockSetFocused) set(isFocused)
  })

const mockOfferNextSeries = jest.fn()
let mockIsRotating = false
let mockGate: ComponentProps<typeof EpisodeGate>
/** Props of the current episode's controls. */
let mockControls: ComponentProps<typeof Controls>

let mockPager: PagerProps
const mockJumps: number[] = []

jest.mock('@/platform/video/video', () => jest.requireActual('@/platform/video/testVideoPlayer'))
jest.mock('@/platform/pager/pager', () => ({
  Pager: (props: PagerProps) => {
    mockPager = props
    const { useImperativeHandle } = jest.requireActual<typeof import('react')>('react')
    useImperativeHandle(props.ref, () => ({
      jumpTo(page) {
        mockJumps.push(page)
        props.onArrive(page, true)
        props.onApproach(page)
      },
    }))
    return props.pages.map(({ key, content }) => <div key={key}>{content}</div>)
  },
}))

const device = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
}
const series = {
  seriesId: 7,
  seriesSlug: 'moonbound',
  seriesTitle: 'Moonbound',
  branchId: 3,
  branchName: 'b',
}

function open(changes: Partial<PlaylistProps> = {}) {
  const draw = (props: Partial<PlaylistProps>) => (
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={device}>
        <Playlist
          series={series}
          coverUrl=""
          episodeCount={6}
          episodes={makeEpisodes(6)}
          initialProgress={{ indexInPlaylist: 0, episodeId: 101, positionMillis: 0 }}
          source="series_cover"
          reopen={() => {}}
          onBack={() => {}}
          {...changes}
          {...props}
        />
      </SafeAreaProvider>
    </Provider>
  )
  const { rerender, unmount } = render(draw({}))
  return { unmount, show: (episodes: PlaylistEpisode[]) => rerender(draw({ episodes })) }
}

const playerOf = (number: number) => findPlayer(`/clip-${number}.mp4`)

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms))

/** Loads the clip and plays it up to this position. */
function watch(clip: number | string, positionMillis: number) {
  const player = typeof clip === 'number' ? playerOf(clip) : findPlayer(clip)
  act(() => {
    player.emit('ready')
    player.emit('frame')
    player.emit('time', positionMillis)
  })
}

const reports = () =>
  jest
    .mocked(updateSeriesProgress)
    .mock.calls.map(([{ eventType, currentEpisodeNumber, currentPosition, isCompleted }]) =>
      [eventType, currentEpisodeNumber, currentPosition, ...(isCompleted ? ['completed'] : [])].join(' '),
    )

beforeEach(() => {
  jest.useFakeTimers()
  testPlayers.length = 0
  mockJumps.length = 0
  jest.mocked(trackInfo).mockClear()
  jest.mocked(updateSeriesProgress).mockClear()
  jest.mocked(expireOldProgress).mockClear()
})

test('reports the resumed position, never the start of the episode', () => {
  open({ initialProgress: { indexInPlaylist: 2, episodeId: 103, positionMillis: 4000 } })
  expect(playerOf(3).loads).toEqual([['/clip-3.mp4', 4000]])
  pass(300)
  watch(3, 4100)
  pass(2000)
  act(() => playerOf(3).emit('time', 6200))
  pass(3000)
  expect(reports()).toEqual([
    'episode-position 3 4000',
    'series-progress 3 4000',
    // Position reports are throttled. This one contains the position at the time when it was sent.
    'episode-position 3 6200',
  ])
})

test('reports the last position of an episode once, and rewinds it', () => {
  open()
  watch(1, 8200)
  playerOf(1).positionMillis = 8200
  pass(6000)
  act(() => {
    playerOf(1).emit('time', 9100)
    playerOf(2).emit('ready')
  })
  jest.mocked(updateSeriesProgress).mockClear()
  act(() => mockPager.onArrive(1))
  pass(10_000)
  expect(playerOf(1).positionMillis).toBe(0)
  expect(reports().filter((report) => report.includes(' 1 '))).toEqual(['episode-position 1 9100'])
})

test('does not resume a paused episode when the unlock of another one succeeds', () => {
  open({ episodes: [makeEpisode(1), makeEpisode(2, { cost: 30, protectedStreamUrl: '' })] })
  watch(1, 200)
  act(() => mockPager.onArrive(1))
  const { onSuccessfulUnlock } = mockGate
  act(() => mockPager.onArrive(0))
  pressClip()
  act(onSuccessfulUnlock)
  expect(getPlayingClips()).toEqual([])
})

test('reports the last position when the player closes, unless the series is finished', () => {
  const first = open()
  watch(1, 8200)
  jest.mocked(updateSeriesProgress).mockClear()
  first.unmount()
  expect(reports()).toEqual(['episode-position 1 8200'])

  testPlayers.length = 0
  const second = open({ initialProgress: { indexInPlaylist: 5, episodeId: 106, positionMillis: 0 } })
  watch(6, 11_900)
  jest.mocked(updateSeriesProgress).mockClear()
  act(() => playerOf(6).emit('end'))
  act(() => playerOf(6).pause())
  pass(10_000)
  second.unmount()
  expect(reports()).toEqual(['episode-position 6 0 completed'])
  expect(mockOfferNextSeries).toHaveBeenCalledTimes(1)
  const dataFields = { seriesId: 7, storyTitle: 'Moonbound' }
  expect(sendEvent).toHaveBeenLastCalledWith({ eventName: 'seriesFinished', dataFields })
})

const pressClip = () => fireEvent.click(screen.getAllByTestId('video-tap-area')[0] as HTMLElement)

test.each([
  { title: 'opens the new episode', reopened: [false], reported: [] },
  { title: 'opens the new episode paused', act: pressClip, reopened: [true], reported: [] },
  { title: 'stops reporting if the series was finished', point: { isCompleted: true }, reported: [] },
  {
    title: 'stays at the position that the viewer has chosen',
    act: () => mockControls.onSeekSliderComplete(0.5),
    reported: [1],
  },
  {
    title: 'stays at the episode that the viewer has chosen',
    act: () => mockPager.onArrive(1),
    reported: [2],
  },
  {
    title: 'stays at a position after the new one',
    point: { currentEpisodeId: 101, currentEpisodeNumber: 1, currentPosition: 1500 },
    reopened: [],
    reported: [1],
  },
])(
  '$title when newer progress arrives late',
  ({ point, act: choose = () => {}, reopened = [], reported }) => {
    store.dispatch(viewerChanged())
    const reopen = jest.fn()
    const { unmount } = open({ reopen })
    watch(1, 2000)
    act(() => playerOf(2).emit('ready'))
    act(() => void choose())
    pass(1000)
    jest.mocked(updateSeriesProgress).mockClear()
    const progress = { currentEpisodeId: 103, currentPosition: 4000, currentDuration: 12_000, ...point }
    act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress as SeriesProgress })))
    act(() => playerOf(2).emit('time', 3000))
    pass(6000)
    expect(reopen.mock.calls).toEqual(reopened.map((isPaused) => [isPaused]))
    unmount()
    expect([...new Set(reports().map((report) => Number(report.split(' ')[1])))]).toEqual(reported)
  },
)

test.each([
  { title: 'reopens at', reason: 'it was watched on another device', currentPosition: 4000, reopened: 1 },
  { title: 'stays at', reason: 'a countdown was started for it', currentPosition: 0, reopened: 0 },
])(
  '$title a locked episode that the viewer has chosen if late progress says that $reason',
  ({ currentPosition, reopened }) => {
    store.dispatch(viewerChanged())
    const reopen = jest.fn()
    open({ reopen, episodes: [makeEpisode(1), makeEpisode(2, { protectedStreamUrl: '' })] })
    watch(1, 2000)
    act(() => mockPager.onArrive(1))
    const progress = { currentEpisodeId: 102, currentEpisodeNumber: 2, currentPosition } as SeriesProgress
    act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
    expect(reopen).toHaveBeenCalledTimes(reopened)
  },
)

test.each([
  { title: 'reopens at a new episode', stored: { currentEpisodeId: 103 }, reopened: 1 },
  { title: 'reopens at an earlier position', stored: { currentPosition: 1000 }, reopened: 1 },
  {
    title: 'stays, but reports nothing, if the series was finished',
    stored: { isCompleted: true },
    reopened: 0,
  },
])('$title in a second player that was in front of it', ({ stored, reopened }) => {
  const reopen = jest.fn()
  const { unmount } = open({ reopen })
  watch(1, 2000)
  pass(300)
  setFocused(false)
  open().unmount()
  jest.mocked(updateSeriesProgress).mockClear()
  act(() => playerOf(1).emit('time', 2300))
  const progress = { currentEpisodeId: 101, currentPosition: 2000, currentDuration: 12_000, ...stored }
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress as SeriesProgress })))
  pass(10_000)
  setVisibility('hidden')
  setVisibility('visible')
  setFocused(true)
  expect(reopen).toHaveBeenCalledTimes(reopened)
  unmount()
  expect(reports()).toEqual([])
})

test('stays at a linked episode if another screen was in front of it, and reports it only when it plays', () => {
  store.dispatch(viewerChanged())
  const reopen = jest.fn()
  const episodes = [...makeEpisodes(3), makeEpisode(4, { protectedStreamUrl: '' })]
  const start = { indexInPlaylist: 3, episodeId: 104, positionMillis: 0, isLinked: true }
  const { show } = open({ episodes, initialProgress: start, reopen })
  setFocused(false)
  const progress = { currentEpisodeId: 102, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  // The episode is unlocked while the other screen is still in front.
  show(makeEpisodes(4))
  pass(10_000)
  expect(reports()).toEqual([])
  setFocused(true)
  watch(4, 0)
  pressClip()
  pass(300)
  expect(reopen).not.toHaveBeenCalled()
  expect(reports()).toEqual(['episode-position 4 0', 'series-progress 4 0'])
})

test('requests newer progress when it opens, and when the viewer resumes after a long pause', () => {
  open()
  expect(expireOldProgress).toHaveBeenCalledTimes(1)
  watch(1, 2000)
  const pauseFor = (ms: number) => {
    pressClip()
    pass(ms)
    pressClip()
    return jest.mocked(expireOldProgress).mock.calls.length
  }
  expect([pauseFor(5000), pauseFor(20_000)]).toEqual([1, 2])
})

test('requests newer progress if the viewer pauses a stalled clip, and resumes much later', () => {
  open()
  watch(1, 2000)
  act(() => {
    playerOf(1).emit('stall')
    playerOf(1).emit('playing', false)
  })
  pass(10_000)
  pressClip()
  act(() => playerOf(1).emit('ready'))
  jest.mocked(expireOldProgress).mockClear()
  pass(120_000)
  pressClip()
  expect(expireOldProgress).toHaveBeenCalledTimes(1)
})

test('requests newer progress before it reports an episode that was locked for a long time', () => {
  const { show } = open({ episodes: [makeEpisode(1), makeEpisode(2, { protectedStreamUrl: '' })] })
  watch(1, 200)
  act(() => mockPager.onArrive(1))
  pass(20_000)
  const calls: string[] = []
  jest.mocked(expireOldProgress).mockImplementationOnce(() => void calls.push('request'))
  jest.mocked(updateSeriesProgress).mockImplementationOnce(() => void calls.push('report'))
  show(makeEpisodes(2))
  expect(calls).toEqual(['request', 'report'])
})

function setVisibility(state: 'hidden' | 'visible') {
  Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
  act(() => void document.dispatchEvent(new Event('visibilitychange')))
}

test('reports the position once if the viewer leaves the app', () => {
  open()
  watch(1, 200)
  pass(2000)
  act(() => playerOf(1).emit('time', 2200))
  jest.mocked(updateSeriesProgress).mockClear()
  setVisibility('hidden')
  // The clip stops a moment later. Its new position isn't reported: the viewer may already be watching elsewhere.
  act(() => playerOf(1).emit('time', 2450))
  pass(10_000)
  setVisibility('visible')
  expect(reports()).toEqual(['episode-position 1 2200'])
})

test('reports an episode that opens in picture-in-picture', () => {
  open()
  watch(1, 200)
  setVisibility('hidden')
  act(() => mockPager.onArrive(1))
  act(() => {
    playerOf(2).emit('ready')
    playerOf(2).emit('playing', true)
  })
  pass(300)
  setVisibility('visible')
  expect(reports()).toContain('series-progress 2 0')
})

test('follows progress that arrives in the background only when the viewer returns', () => {
  store.dispatch(viewerChanged())
  const reopen = jest.fn()
  open({ reopen })
  watch(1, 200)
  act(() => mockPager.onArrive(1))
  pass(300)
  setVisibility('hidden')
  jest.mocked(updateSeriesProgress).mockClear()
  const progress = { currentEpisodeId: 105, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  pass(10_000)
  expect(reopen).not.toHaveBeenCalled()
  setVisibility('visible')
  expect(reopen).toHaveBeenCalledTimes(1)
  expect(reports()).toEqual([])
})

test('stays at a locked episode when the app returns, unless another tab has stored new progress', () => {
  const storeProgress = (currentEpisodeId: number) => {
    const progress = { currentEpisodeId, currentPosition: 4000 } as SeriesProgress
    act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  }
  function leaveAndReturn() {
    setVisibility('hidden')
    setVisibility('visible')
  }
  const reopen = jest.fn()
  storeProgress(103)
  open({
    episodes: [...makeEpisodes(3), makeEpisode(4, { protectedStreamUrl: '' })],
    initialProgress: { indexInPlaylist: 3, episodeId: 104, positionMillis: 0, isLinked: true },
    reopen,
  })
  leaveAndReturn()
  expect(reopen).not.toHaveBeenCalled()
  storeProgress(105)
  leaveAndReturn()
  expect(reopen).toHaveBeenCalledTimes(1)
})

test('reports the next episode if the viewer watches on after they have finished the series elsewhere', () => {
  store.dispatch(viewerChanged())
  open()
  watch(1, 2000)
  pass(1500)
  const progress = { currentEpisodeId: 106, currentPosition: 0, isCompleted: true } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  jest.mocked(updateSeriesProgress).mockClear()
  act(() => mockPager.onArrive(1, true))
  pass(300)
  expect(reports()).toEqual(['episode-position 2 0', 'series-progress 2 0'])
})

test('leaves the progress of another tab as it is, and reopens there when the viewer resumes', () => {
  const reopen = jest.fn()
  const { unmount } = open({ reopen })
  watch(1, 2000)
  pressClip()
  jest.mocked(updateSeriesProgress).mockClear()
  const newProgress = { currentEpisodeId: 103, currentPosition: 4000 }
  act(() => void store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress })))
  pass(10_000)
  expect(reopen).not.toHaveBeenCalled()
  pressClip()
  expect(reopen).toHaveBeenCalledTimes(1)
  unmount()
  expect(reports()).toEqual([])
})

test('stays after a short pause if somebody else has watched with the same account in the meantime', () => {
  const reopen = jest.fn()
  const { unmount } = open({ reopen })
  watch(1, 2000)
  const progress = { currentEpisodeId: 105, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  jest.mocked(updateSeriesProgress).mockClear()
  pressClip()
  pressClip()
  expect(reopen).not.toHaveBeenCalled()
  unmount()
  expect(reports()).toEqual(['episode-position 1 2000'])
})

test.each([
  { title: 'stays at an episode that the viewer chooses', act: () => mockPager.onArrive(1), reopened: 0 },
  { title: 'moves to newer progress if the viewer resumes', act: () => pressClip(), reopened: 1 },
  {
    title: 'moves to newer progress if the viewer rewinds',
    act: () => mockControls.onSeekSliderComplete(0.1),
    reopened: 1,
  },
])('$title after a long pause', ({ act: doNext, reopened }) => {
  const reopen = jest.fn()
  open({ reopen })
  watch(1, 2000)
  act(() => mockControls.onSeekSliderComplete(0.5))
  pressClip()
  pass(30_000)
  act(() => void doNext())
  store.dispatch(expireProgress('old'))
  const progress = { currentEpisodeId: 105, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  expect(reopen).toHaveBeenCalledTimes(reopened)
})

test('leaves the episode that the viewer has chosen if they then watch on in a second player', () => {
  const reopen = jest.fn()
  open({ reopen })
  watch(1, 2000)
  act(() => mockPager.onArrive(2))
  pass(6000)
  setFocused(false)
  const newProgress = { currentEpisodeId: 105, currentPosition: 4000 }
  act(() => void store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: '', newProgress })))
  store.dispatch(expireProgress('old'))
  act(() => void store.dispatch(replaceLocalSeriesProgress({ ...store.getState().seriesProgress })))
  setFocused(true)
  expect(reopen).toHaveBeenCalledTimes(1)
})

test('stays at a linked episode if the viewer opens the Control Center of iOS before progress arrives', () => {
  const listen = jest.spyOn(AppState, 'addEventListener')
  const sendAppState = (appState: AppStateStatus) =>
    act(() => {
      for (const [event, listener] of listen.mock.calls) if (event === 'change') listener(appState)
    })
  store.dispatch(viewerChanged())
  const reopen = jest.fn()
  open({ initialProgress: { indexInPlaylist: 4, episodeId: 105, positionMillis: 0, isLinked: true }, reopen })
  watch(5, 2000)
  sendAppState('inactive')
  sendAppState('active')
  const progress = { currentEpisodeId: 102, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  expect(reopen).not.toHaveBeenCalled()
})

test('stays at a linked episode that has loaded slowly, although newer progress arrives after that', () => {
  store.dispatch(viewerChanged())
  const reopen = jest.fn()
  open({ initialProgress: { indexInPlaylist: 4, episodeId: 105, positionMillis: 0, isLinked: true }, reopen })
  // A real player only starts when the clip has loaded.
  act(() => playerOf(5).emit('playing', false))
  pass(16_000)
  watch(5, 2000)
  const progress = { currentEpisodeId: 106, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  expect(reopen).not.toHaveBeenCalled()
})

test('reports a linked episode although it was paused before newer progress arrived', () => {
  store.dispatch(viewerChanged())
  const start = { indexInPlaylist: 4, episodeId: 105, positionMillis: 0, isLinked: true }
  const { unmount } = open({ initialProgress: start })
  watch(5, 2000)
  pressClip()
  pass(6000)
  jest.mocked(updateSeriesProgress).mockClear()
  const progress = { currentEpisodeId: 102, currentPosition: 4000 } as SeriesProgress
  act(() => void store.dispatch(replaceLocalSeriesProgress({ 7: progress })))
  unmount()
  expect(reports()).toEqual(['episode-position 5 2000'])
})

test('reports the position when another screen opens in front, and nothing after that', () => {
  open()
  watch(1, 200)
  pass(2000)
  act(() => playerOf(1).emit('time', 2200))
  jest.mocked(updateSeriesProgress).mockClear()
  setFocused(false)
  // The clip stops a moment later.
  act(() => playerOf(1).emit('time', 2450))
  pass(10_000)
  expect(reports()).toEqual(['episode-position 1 2200'])
  setFocused(true)
})

test('stays paused when it reopens, and requests newer progress if the viewer resumes much later', () => {
  open({ isOpenedPaused: true })
  jest.mocked(expireOldProgress).mockClear()
  watch(1, 200)
  pass(25_000)
  expect(getPlayingClips()).toEqual([])
  expect(expireOldProgress).not.toHaveBeenCalled()
  pressClip()
  expect(getPlayingClips()).toEqual(['/clip-1.mp4'])
  expect(expireOldProgress).toHaveBeenCalledTimes(1)
})

test('does not report progress for another viewer', () => {
  const signIn = (userId: string) =>
    act(() => {
      store.dispatch(viewerChanged())
      store.dispatch(setUser({ userId, providerData: [] } as Partial<UserRecord> as UserRecord))
    })
  signIn('anna')
  const { unmount } = open()
  watch(1, 8200)
  jest.mocked(updateSeriesProgress).mockClear()
  signIn('ben')
  unmount()
  expect(reports()).toEqual([])
})

test('opens the next episode when one has ended, and tracks both', () => {
  open()
  watch(1, 11_900)
  act(() => playerOf(2).emit('ready'))
  act(() => playerOf(1).emit('end'))
  expect(mockJumps).toEqual([1])
  expect(store.getState().playlist.currentEpisodeForSieries).toEqual({ 7: { id: 102, number: 2 } })
  const dataFields = { seriesId: 7, episodeId: 101, episodeNumber: 1, storyTitle: 'Moonbound' }
  expect(sendEvent).toHaveBeenLastCalledWith({ eventName: 'episodeFinished', dataFields })
  const starts = jest.mocked(trackInfo).mock.calls.filter(([name]) => name === 'episode-start_playing')
  expect(starts.map(([, payload]) => payload)).toMatchObject([
    { episodeNumber: 1, source: 'series_cover' },
    { episodeNumber: 2, source: 'playback-next-episode' },
  ])
})

test('stays at the same episode when the list changes', () => {
  const { show } = open({ initialProgress: { indexInPlaylist: 2, episodeId: 103, positionMillis: 0 } })
  watch(3, 1000)
  jest.mocked(updateSeriesProgress).mockClear()
  show([makeEpisode(0), ...makeEpisodes(6)])
  expect(mockJumps).toEqual([3])
  pass(10_000)
  expect(store.getState().playlist.currentEpisodeForSieries).toEqual({ 7: { id: 103, number: 3 } })
  expect(reports().filter((report) => !report.includes(' 3 '))).toEqual([])
})

test('tracks a locked episode once, and plays it when it is unlocked', () => {
  const episodes = [makeEpisode(1), makeEpisode(2, { cost: 30, protectedStreamUrl: '' })]
  const { show } = open({ episodes })
  watch(1, 200)
  act(() => mockPager.onArrive(1))
  const reached = jest.mocked(trackInfo).mock.calls.filter(([name]) => name === 'locked_episode-reached')
  expect(reached).toHaveLength(1)

  show(makeEpisodes(2))
  act(() => playerOf(2).emit('ready'))
  expect(playerOf(2).isPlaying).toBe(true)
})

describe('a series with landscape streams', () => {
  const landscape = (number: number) => makeEpisode(number, { horizontalStreamUrl: `/wide-${number}.mp4` })
  /** Episode 3 has no landscape stream. Episode 4 is locked, and the service doesn't return the episodes after it. */
  const episodes = [
    landscape(1),
    landscape(2),
    makeEpisode(3),
    makeEpisode(4, { cost: 30, protectedStreamUrl: '' }),
  ]
  const episodesMetadata = [1, 2, 3, 4, 5, 6].map((number) => ({
    episodeId: 100 + number,
    episodeNumber: number,
    durationInMs: 12_000,
  }))
  const setMode = (playerMode: PlayerMode) =>
    act(() => void store.dispatch(setPlayerMode({ seriesId: 7, playerMode })))
  afterEach(() => setMode('vertical-shorts'))

  test.each([
    { title: 'within the episode', seconds: 18, clip: '/wide-2.mp4', number: 2, position: 6000 },
    { title: 'to the previous episode', seconds: 5, clip: '/wide-1.mp4', number: 1, position: 5000 },
    { title: 'to a portrait episode', seconds: 30, clip: '/clip-3.mp4', number: 3, position: 6000 },
    { title: 'to a position after a locked episode', seconds: 60, clip: '', number: 4, position: 0 },
  ])('seeks $title: opens $number at $position', ({ seconds, clip, number, position }) => {
    open({
      episodes,
      episodesMetadata,
      initialProgress: { indexInPlaylist: 1, episodeId: 102, positionMillis: 0 },
    })
    setMode('movie-mode')
    watch('/wide-2.mp4', 100)
    pass(1000)
    jest.mocked(updateSeriesProgress).mockClear()
    // The second touch comes while another episode is still loading, and must not move it.
    for (let touches = 0; touches < 2; touches++) act(() => mockControls.onSeekSliderComplete(seconds / 72))
    expect(store.getState().playlist.currentEpisodeForSieries[7]?.number).toBe(number)
    expect(mockControls.playback.get().positionMillis).toBe((number - 1) * 12_000 + position)
    if (clip) act(() => findPlayer(clip).emit('ready'))
    expect(getPlayingClips()).toEqual(clip ? [clip] : [])
    const arrival = number === 2 ? [] : ['episode-position 2 100', `episode-position ${number} ${position}`]
    expect(reports()).toEqual(clip ? arrival : arrival.slice(0, 1))
  })

  test('seeks in an episode that has become locked while it plays', () => {
    const { show } = open({
      episodes,
      episodesMetadata,
      initialProgress: { indexInPlaylist: 2, episodeId: 103, positionMillis: 0 },
    })
    setMode('movie-mode')
    watch(3, 100)
    show([...episodes.slice(0, 2), makeEpisode(3, { protectedStreamUrl: '' }), ...episodes.slice(3)])
    act(() => mockControls.onSeekSliderComplete(30 / 72))
    expect(playerOf(3).positionMillis).toBe(6000)
  })

  test('neither reports a pause during a rotation nor requests newer progress after it', () => {
    const { show } = open({ episodes, episodesMetadata })
    watch(1, 100)
    pass(60_000)
    jest.mocked(expireOldProgress).mockClear()
    mockIsRotating = true
    setMode('movie-mode')
    jest.mocked(updateSeriesProgress).mockClear()
    watch('/wide-1.mp4', 5000)
    act(() => findPlayer('/wide-1.mp4').emit('playing', false))
    pass(6000)
    expect(reports()).toEqual([])
    mockIsRotating = false
    show(episodes)
    act(() => findPlayer('/wide-1.mp4').emit('playing', true))
    expect(expireOldProgress).not.toHaveBeenCalled()
  })
})
