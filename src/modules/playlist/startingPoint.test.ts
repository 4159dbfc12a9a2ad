import type { SeriesProgress } from '@/contract/records/progress'
import { determineStartingPosition, findEpisodeIndex, getStartingPlaylistItem } from './startingPoint'
import { makeEpisode, makeEpisodes } from './testEpisodes'

test.each([
  { position: undefined, duration: 120_000, start: 0 },
  { position: 60_000, duration: undefined, start: 0 },
  { position: 114_999, duration: 120_000, start: 114_999 },
  { position: 115_000, duration: 120_000, start: 0 },
  { position: 120_000, duration: 120_000, start: 120_000 },
  { position: 60_000, duration: 0, start: 60_000 },
])('stopped at $position of $duration: starts at $start', ({ position, duration, start }) => {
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
  { title: 'a series on its way', progress: progress(), start: [2, 103, 4000] },
  { title: 'a finished series', progress: progress({ isCompleted: true }), start: [0, 101, 0] },
  {
    title: 'a record that only holds a choice',
    progress: progress({ currentEpisodeId: -1 }),
    start: [0, 101, 0],
  },
  { title: 'an episode that is gone', progress: progress({ currentEpisodeId: 999 }), start: [0, 999, 4000] },
  {
    title: 'one that another has replaced',
    progress: progress({ currentEpisodeId: 999, currentEpisodeNumber: 3 }),
    start: [2, 999, 4000],
  },
  {
    title: 'one beyond the gate of an old list',
    progress: progress({ currentEpisodeId: 109, currentEpisodeNumber: 9 }),
    start: [5, 109, 4000],
  },
  { title: 'a link', progress: progress(), link: '5', start: [4, 105, 0] },
  { title: 'a link to the resumed episode', progress: progress(), link: '3', start: [2, 103, 0] },
  { title: 'a link to the trailer', progress: progress(), link: '0', start: [2, 103, 4000] },
  { title: 'a link to no number', progress: progress(), link: 'five', start: [2, 103, 4000] },
  { title: 'a link beyond the end', progress: progress(), link: '9', start: [2, 103, 4000] },
])('$title starts at $start', ({ progress, link, start }) => {
  const { indexInPlaylist, episodeId, positionMillis } = getStartingPlaylistItem(
    makeEpisodes(6),
    progress,
    link,
  )
  expect([indexInPlaylist, episodeId, positionMillis]).toEqual(start)
})

test('an empty list has no start', () => {
  expect(getStartingPlaylistItem([])).toEqual({ indexInPlaylist: -1, episodeId: -1, positionMillis: 0 })
})

test('the same episode counts before the same number', () => {
  const moved = [makeEpisode(1), makeEpisode(2, { id: 900 }), makeEpisode(3, { id: 102 })]
  expect(findEpisodeIndex(moved, makeEpisode(2))).toBe(2)
  expect(findEpisodeIndex(moved, makeEpisode(2, { id: 555 }))).toBe(1)
  expect(findEpisodeIndex(moved, makeEpisode(8))).toBe(2)
})
