import type { SeriesProgress } from '@/contract/records/progress'
import type { DiscoverySeries } from '@/contract/records/series'
import { createContinueWatchingShelf, extractSeriesDetails } from './continueWatching'

const series = (id: number, title = '') => ({ id, title }) as DiscoverySeries

it('uses the details of the later shelf if two contain the same series', () => {
  const map = extractSeriesDetails([
    { title: 'A', vertical: false, data: [series(5, 'first'), series(3)] },
    { title: 'B', vertical: false, data: [series(5, 'later'), series(4)] },
  ])
  expect(map).toEqual({
    5: { ...series(5, 'later'), originalPosition: 0 },
    3: { ...series(3), originalPosition: 1 },
    4: { ...series(4), originalPosition: 2 },
  })
})

it('lists unfinished series that the service knows under "Continue Watching", the last watched first', () => {
  const progress = (updatedAt: string, isCompleted = false) => ({ updatedAt, isCompleted }) as SeriesProgress
  const { data } = createContinueWatchingShelf({
    title: 'Continue Watching',
    remoteProgressData: [series(1, 'in progress')],
    remoteAllSeriesDetails: extractSeriesDetails([
      { title: 'A', vertical: false, data: [1, 2, 3, 5, 6].map((id) => series(id)) },
    ]),
    localProgressData: {
      1: progress('Tue Dec 29 2026 10:00:00 GMT+0100'),
      2: progress('2026-12-30T08:00:00.000Z'),
      3: progress('2026-12-31T08:00:00.000Z', true),
      4: progress('2026-12-31T08:00:00.000Z'),
      5: progress('nonsense'),
      // The viewer has only changed the auto-unlock checkbox.
      6: { ...progress('2026-12-31T08:00:00.000Z'), currentEpisodeId: -1 },
    },
  })
  expect(data.map(({ id }) => id)).toEqual([2, 1, 5])
  expect(data[1]?.title).toBe('in progress')
})
