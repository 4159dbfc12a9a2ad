import { act, fireEvent, render, screen } from '@testing-library/react'
import { type ComponentProps, createElement } from 'react'
import { AppState } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { wait } from '@/platform/network/wait'
import { setNetworkState } from '@/state/slices/networkSlice'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import type { PlaylistProps } from './Playlist'
import { PlaylistLoader } from './PlaylistLoader'
import { makeEpisode, makeEpisodes } from './testEpisodes'
import type { useSeriesPlaylist } from './useSeriesPlaylist'

jest.mock('@/analytics/trackInfo')
jest.mock('@/modules/attribution', () => ({ adjustService: { trackEvent: jest.fn() } }))
jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('expo-router', () => ({ router: {}, useFocusEffect: () => {}, useIsFocused: () => mockIsFocused }))
let mockIsFocused = true
jest.mock('./Playlist', () => ({
  Playlist: (props: PlaylistProps) => {
    mockPlaylist = props
    return `Starts at page ${props.initialProgress.indexInPlaylist}`
  },
}))
jest.mock('./EpisodePreloader', () => ({ EpisodePreloader: () => 'Preloads an episode' }))
jest.mock('./useSeriesPlaylist', () => ({ useSeriesPlaylist: () => mockSeriesPlaylist }))

let mockPlaylist: PlaylistProps
let mockSeriesPlaylist: ReturnType<typeof useSeriesPlaylist>
const retryPlaylist = jest.fn()
const retryLookup = jest.fn()
const clearEpisodeNumber = jest.fn()

const setPlaylist = (episodes: PlaylistEpisode[], changes: Partial<typeof mockSeriesPlaylist> = {}) => {
  const branchData = { id: 3, name: 'original' }
  const playlist = { branchData, playlistItems: [], totalEpisodesPublished: 6, isHorizontalReady: false }
  mockSeriesPlaylist = {
    playlist,
    episodes,
    isFetching: false,
    hasFailed: false,
    retry: retryPlaylist,
    ...changes,
  }
}

const draw = (changes: Partial<ComponentProps<typeof PlaylistLoader>> = {}) => (
  <Provider store={store}>
    <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
      {createElement(PlaylistLoader, {
        seriesId: 7,
        slug: 'moonbound',
        source: '',
        lookup: { isLoading: false, hasFailed: false, retry: retryLookup },
        clearEpisodeNumber,
        ...changes,
      })}
    </SafeAreaInsetsContext>
  </Provider>
)

const signIn = () =>
  store.dispatch(setUser({ userId: 'viewer', providerData: [] } as Partial<UserRecord> as UserRecord))

beforeEach(() => {
  jest.mocked(trackInfo).mockClear()
  store.dispatch(clearStore())
})

const watchTo = (currentEpisodeId: number) =>
  store.dispatch(
    updateLocalSeriesProgress({
      seriesId: 7,
      seriesSlug: 'moonbound',
      newProgress: { currentEpisodeId, currentPosition: 4000, currentDuration: 12_000 },
    }),
  )

test.each([
  ['lacks the episode to resume', makeEpisodes(3)],
  ['contains it as locked', [...makeEpisodes(4), makeEpisode(5, { protectedStreamUrl: '' })]],
])('waits for the refetched list if the cached one %s', (_, cached) => {
  store.dispatch(setNetworkState({ isInternetReachable: false }))
  watchTo(105)
  setPlaylist(cached, { isFetching: true })
  const { rerender } = render(draw())
  expect(screen.queryByText(/Starts/)).toBeNull()
  setPlaylist(makeEpisodes(6))
  rerender(draw())
  expect(screen.getByText('Starts at page 4')).toBeTruthy()

  // The viewer has continued on another device, so the player reopens.
  watchTo(102)
  act(() => mockPlaylist.reopen(true))
  expect(screen.getByText('Starts at page 1')).toBeTruthy()
  expect(mockPlaylist.isOpenedPaused).toBe(true)
})

const progress = { currentEpisodeId: 103, currentPosition: 9000 }

test.each([
  ['opens the episode from the response', { 7: progress }, undefined, 'Starts at page 2'],
  ['opens the first episode if the response contains no progress', {}, undefined, 'Starts at page 0'],
  ['retries a request that fails', { 7: progress }, 'failure', 'Starts at page 2'],
  ['opens a linked episode without waiting', { 7: progress }, '2', 'Starts at page 1'],
])('%s, if the device has no stored progress', async (_, response, circumstance, start) => {
  signIn()
  let respond = () => {}
  const isDue = new Promise<void>((resolve) => {
    respond = resolve
  })
  let failures = circumstance === 'failure' ? 1 : 0
  window.fetch = jest.fn(async (url: string) => {
    if (failures-- > 0) return Response.json({}, { status: 503 })
    await isDue
    return Response.json(url.includes('/shelves') ? { shelves: [], seriesInProgress: response } : response)
  }) as unknown as typeof fetch
  setPlaylist(makeEpisodes(6))
  render(draw({ episodeNumber: circumstance }))
  await act(() => wait(0))
  expect(screen.queryByText(/Starts/) !== null).toBe(circumstance === '2')
  respond()
  expect(await screen.findByText(start, {}, { timeout: 3000 })).toBeTruthy()
  await act(() => wait(10))
  expect(store.getState().seriesProgress[7]?.currentEpisodeId).toBe(7 in response ? 103 : undefined)
})

test.each([
  { title: 'a slow service', wait: 1000 },
  { title: 'no connection', isInternetReachable: false, wait: 0 },
])('resumes at the stored progress after $wait ms with $title', async (circumstances) => {
  const { wait: maxWaitMs, isInternetReachable = true } = circumstances
  jest.useFakeTimers()
  store.dispatch(setNetworkState({ isInternetReachable }))
  signIn()
  watchTo(102)
  window.fetch = () => new Promise(() => {})
  setPlaylist(makeEpisodes(6))
  render(draw())
  if (maxWaitMs > 0) {
    await act(() => jest.advanceTimersByTimeAsync(maxWaitMs - 100))
    expect(screen.getByText('Preloads an episode')).toBeTruthy()
    expect(screen.queryByText(/Starts/)).toBeNull()
    await act(() => jest.advanceTimersByTimeAsync(200))
  }
  expect(screen.getByText('Starts at page 1')).toBeTruthy()
  jest.useRealTimers()
})

test('opens immediately, but requests newer progress, if the last response is old', async () => {
  signIn()
  watchTo(102)
  store.dispatch(expireProgress('old'))
  window.fetch = jest.fn(() => new Promise<Response>(() => {}))
  setPlaylist(makeEpisodes(6))
  render(draw())
  expect(screen.getByText('Starts at page 1')).toBeTruthy()
  await act(() => wait(0))
  expect(window.fetch).toHaveBeenCalledWith(expect.stringContaining('/progress/all'), expect.anything())
})

test.each(['another screen is in front', 'the app is in the background'])(
  'opens no player while %s',
  (circumstance) => {
    const setAway = (isAway: boolean) => {
      if (circumstance === 'another screen is in front') mockIsFocused = !isAway
      else jest.spyOn(AppState, 'currentState', 'get').mockReturnValue(isAway ? 'background' : 'active')
    }
    setAway(true)
    store.dispatch(setNetworkState({ isInternetReachable: false }))
    setPlaylist(makeEpisodes(6))
    const { rerender } = render(draw())
    expect(screen.queryByText(/Starts/)).toBeNull()
    watchTo(102)
    setAway(false)
    rerender(draw())
    expect(screen.getByText('Starts at page 1')).toBeTruthy()
  },
)

test.each([
  ['an empty list', 7, retryPlaylist],
  ['a failed request for the series', 0, retryLookup],
])('offers a retry after %s', (_, seriesId, retry) => {
  setPlaylist([], { hasFailed: seriesId !== 0 })
  const { container } = render(
    draw({ seriesId, lookup: { isLoading: false, hasFailed: true, retry: retryLookup } }),
  )
  expect(screen.getByText('Something went wrong')).toBeTruthy()
  fireEvent.click(container.querySelector('[tabindex="0"]') as HTMLElement)
  expect(retry).toHaveBeenCalledTimes(1)
})

test('offers a retry each time that loading takes too long', () => {
  jest.useFakeTimers()
  setPlaylist([], { isFetching: true })
  const { container } = render(draw())
  for (let tries = 0; tries < 2; tries++) {
    expect(screen.queryByText('Something went wrong')).toBeNull()
    act(() => jest.advanceTimersByTime(20_000))
    retryPlaylist.mockClear()
    fireEvent.click(container.querySelector('[aria-label="Try again"]') as HTMLElement)
    expect(retryPlaylist).toHaveBeenCalledTimes(1)
  }
  jest.useRealTimers()
})

test('tracks the opening with the title, even if the episodes load first', () => {
  setPlaylist(makeEpisodes(6))
  const { rerender } = render(draw({ lookup: { isLoading: true, hasFailed: false, retry: retryLookup } }))
  rerender(draw({ info: { title: 'Moonbound' } }))
  const openings = jest.mocked(trackInfo).mock.calls.filter(([name]) => name === 'series-opened')
  expect(openings).toMatchObject([['series-opened', { seriesTitle: 'Moonbound' }]])
})
