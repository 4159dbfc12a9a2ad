import { act, fireEvent, render, screen } from '@testing-library/react'
import { type ComponentProps, createElement } from 'react'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { trackInfo } from '@/analytics/trackInfo'
import { queryClient } from '@/client/serviceClient'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { wait } from '@/platform/wait'
import { updateAutoUnlock, updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { clearStore, setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import type { PlaylistProps } from './Playlist'
import { SeriesScreen } from './SeriesScreen'
import { makeEpisodes } from './testEpisodes'
import type { usePlaylistAnswer } from './usePlaylistAnswer'

jest.mock('@/analytics/trackInfo')
jest.mock('@/modules/attribution', () => ({ adjustService: { trackEvent: jest.fn() } }))
jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('expo-router', () => ({ router: {}, useFocusEffect: () => {} }))
jest.mock('@/flags/useCurrentLanguage', () => ({ useCurrentLanguage: () => 'en' }))
jest.mock('@/modules/discovery', () => ({
  shelvesQuery: () => ({ queryKey: ['shelves', 'all', 'viewer'], queryFn: () => mockShelves }),
}))
jest.mock('./Playlist', () => ({
  Playlist: ({ initialProgress }: PlaylistProps) => `Starts at page ${initialProgress.indexInPlaylist}`,
}))
jest.mock('./usePlaylistAnswer', () => ({ usePlaylistAnswer: () => mockAnswer }))

let mockShelves: Promise<{ body: object }>
let mockAnswer: ReturnType<typeof usePlaylistAnswer>
const refetch = jest.fn()
const retryLookup = jest.fn()

const answer = (episodes: PlaylistEpisode[], changes: Partial<typeof mockAnswer> = {}) => {
  const branchData = { id: 3, name: 'original' }
  const playlist = { branchData, playlistItems: [], totalEpisodesPublished: 6, isHorizontalReady: false }
  mockAnswer = { playlist, episodes, isFetching: false, hasFailed: false, refetch, ...changes }
}

const draw = (changes: Partial<ComponentProps<typeof SeriesScreen>> = {}) => (
  <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
    {createElement(SeriesScreen, {
      seriesId: 7,
      slug: 'moonbound',
      source: '',
      lookup: { isLoading: false, hasFailed: false, retry: retryLookup },
      ...changes,
    })}
  </SafeAreaInsetsContext>
)

beforeEach(() => {
  jest.mocked(trackInfo).mockClear()
  store.dispatch(clearStore())
})

test('a kept list without the episode to resume waits for the new one', () => {
  const progress = { currentEpisodeId: 105, currentPosition: 4000, currentDuration: 12_000 }
  store.dispatch(updateLocalSeriesProgress({ seriesId: 7, seriesSlug: 'moonbound', newProgress: progress }))
  answer(makeEpisodes(3), { isFetching: true })
  const { rerender } = render(draw())
  expect(screen.queryByText(/Starts/)).toBeNull()
  answer(makeEpisodes(6))
  rerender(draw())
  expect(screen.getByText('Starts at page 4')).toBeTruthy()
})

test.each([
  ['waits for the place that the service knows, and holds it', { currentEpisodeId: 103 }, 'Starts at page 2'],
  ['begins when the service knows none', undefined, 'Starts at page 0'],
  ['begins when the service fails', 'failure', 'Starts at page 0'],
])('a device without a place of its own %s', async (_, place, start) => {
  store.dispatch(setUser({ userId: 'viewer' } as Parameters<typeof setUser>[0]))
  queryClient.clear()
  store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: false }))
  let tell = () => {}
  mockShelves = new Promise((resolve, reject) => {
    tell = () => (place === 'failure' ? reject({ status: 500 }) : resolve({ body: { seriesInProgress } }))
  })
  const seriesInProgress = { 7: place && { ...(place as object), currentPosition: 9000, isAutoUnlock: true } }
  answer(makeEpisodes(6))
  render(draw())
  await act(() => wait(0))
  expect(screen.queryByText(/Starts/)).toBeNull()
  await act(async () => {
    tell()
    await wait(10)
  })
  expect(screen.getByText(start)).toBeTruthy()
  expect(store.getState().seriesProgress[7]).toMatchObject({
    currentEpisodeId: start.endsWith('2') ? 103 : -1,
    isAutoUnlock: false,
  })
})

test.each([
  ['an empty list', 7, refetch],
  ['a series that could not be looked up', 0, retryLookup],
])('%s offers another try', (_, seriesId, retry) => {
  answer([], { hasFailed: seriesId !== 0 })
  const { container } = render(
    draw({ seriesId, lookup: { isLoading: false, hasFailed: true, retry: retryLookup } }),
  )
  expect(screen.getByText('Something went wrong')).toBeTruthy()
  fireEvent.click(container.querySelector('[tabindex="0"]') as HTMLElement)
  expect(retry).toHaveBeenCalledTimes(1)
})

test('the opening is told with the title, though the episodes come first', () => {
  answer(makeEpisodes(6))
  const { rerender } = render(draw({ lookup: { isLoading: true, hasFailed: false, retry: retryLookup } }))
  rerender(draw({ info: { title: 'Moonbound' } }))
  const openings = jest.mocked(trackInfo).mock.calls.filter(([name]) => name === 'series-opened')
  expect(openings).toMatchObject([['series-opened', { seriesTitle: 'Moonbound' }]])
})
