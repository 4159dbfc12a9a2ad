import type { SeriesProgress } from '@/contract/records/progress'
import {
  chooseStart,
  determineStartingPosition,
  findEpisodeIndex,
  getStartingPlaylistItem,
} from './startingPoint'
import { makeEpisode, makeEpisodes } from './testEpisodes'

test.each([
  { position: undefined, duration: 120_000, start: 0 },
  { position: 60_000, duration: undefined, start: 0 },
  { position: 114_999, duration: 120_000, start: 114_999 },
  { position: 115_000, duration: 120_000, start: 0 },
  { position: 120_000, duration: 120_000, start: 120_000 },
  { position: 60_000, duration: 0, start: 60_000 },
])('starts at $start if the viewer stopped at $position of $duration', ({ position, duration, start }) => {
  expect(determineStartingPosition(position, duration)).toBe(start)
})

const progress = (changes: Partial<SeriesProgress> = {}): SeriesProgress => ({
  currentEpisodeId: 103,
  currentPosition: 4000,
  currentDuration: 12_000,
  branchId: 1,
  branchName: 'original',
  isCompleted: false,
  updatedAt: '',
  isAutoUnlock: null,
  countdownExpiresAt: null,
  ...changes,
})

test.each([
  { title: 'a new series', start: [0, 101, 0] },
  { title: 'a started series', progress: progress(), start: [2, 103, 4000] },
  { title: 'a finished series', progress: progress({ isCompleted: true }), start: [0, 101, 0] },
  {
    title: 'progress that only contains the auto-unlock choice',
    progress: progress({ currentEpisodeId: -1 }),
    start: [0, 101, 0],
  },
  { title: 'a removed episode', progress: progress({ currentEpisodeId: 999 }), start: [0, 999, 4000] },
  {
    title: 'a replaced episode',
    progress: progress({ currentEpisodeId: 999, currentEpisodeNumber: 3 }),
    start: [2, 999, 4000],
  },
  {
    title: 'an episode that an old list lacks',
    progress: progress({ currentEpisodeId: 109, currentEpisodeNumber: 9 }),
    start: [5, 109, 4000],
  },
  { title: 'a link', progress: progress(), link: '5', start: [4, 105, 0] },
  { title: 'a link to the resumed episode', progress: progress(), link: '3', start: [2, 103, 0] },
  { title: 'a link to the trailer', progress: progress(), link: '0', start: [2, 103, 4000] },
  { title: 'a link without a valid number', progress: progress(), link: 'five', start: [2, 103, 4000] },
  { title: 'a link to a missing episode', progress: progress(), link: '9', start: [2, 103, 4000] },
])('starts $title at $start', ({ progress, link, start }) => {
  const { indexInPlaylist, episodeId, positionMillis } = getStartingPlaylistItem(
    makeEpisodes(6),
    progress,
    link,
  )
  expect([indexInPlaylist, episodeId, positionMillis]).toEqual(start)
})

const lockedAfter = (count: number) => [
  ...makeEpisodes(count),
  makeEpisode(count + 1, { protectedStreamUrl: '' }),
]
test.each([
  { title: 'while the progress is requested', episodes: makeEpisodes(6), isProgressPending: true },
  { title: 'while the list loads', episodes: [], isFetching: true },
  { title: 'while a list with the resumed episode loads', episodes: makeEpisodes(2), isFetching: true },
  { title: 'while a list with the unlocked episode loads', episodes: lockedAfter(2), isFetching: true },
  {
    title: 'if the list with the resumed episode is fetched',
    episodes: makeEpisodes(3),
    isFetching: true,
    id: 103,
  },
  { title: 'if there is no newer list', episodes: makeEpisodes(2), id: 103 },
  { title: 'at a linked episode', episodes: makeEpisodes(2), isProgressPending: true, link: '2', id: 102 },
])('opens episode $id $title', ({ episodes, link, id, isFetching = false, isProgressPending = false }) => {
  const inputs = { episodes, progress: progress(), linkedEpisodeNumber: link, isFetching, isProgressPending }
  expect(chooseStart(inputs)?.episodeId).toBe(id)
})

test('returns no episode for an empty list', () => {
  expect(getStartingPlaylistItem([])).toEqual({ indexInPlaylist: -1, episodeId: -1, positionMillis: 0 })
})

test('prefers the same episode to the same number', () => {
  const moved = [makeEpisode(1), makeEpisode(2, { id: 900 }), makeEpisode(3, { id: 102 })]
  expect(findEpisodeIndex(moved, makeEpisode(2))).toBe(2)
  expect(findEpisodeIndex(moved, makeEpisode(2, { id: 555 }))).toBe(1)
  expect(findEpisodeIndex(moved, makeEpisode(8))).toBe(2)
})
