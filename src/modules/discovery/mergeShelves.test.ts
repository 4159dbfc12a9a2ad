import type { DiscoverySeries, DiscoveryShelf } from '@/contract/records/series'
import { mergeStoriesInShelves } from './mergeShelves'
import { stabilizeShelves } from './stabilizedShelves'

const series = (id: number, title = '') => ({ id, title }) as DiscoverySeries
const shelf = (title: string, ids: number[], vertical = false): DiscoveryShelf => ({
  title,
  vertical,
  data: ids.map((id) => series(id)),
})
/** Formats a shelf A with the series 1 and 2 as "A:1,2". */
const format = (shelves: DiscoveryShelf[] = []) =>
  shelves.map(({ title, data }) => `${title}:${data.map(({ id }) => id)}`).join(' ')

it.each([
  ['no shown shelves', [], [shelf('A', [2, 1])], 'A:2,1'],
  [
    'a removed and a new shelf',
    [shelf('A', [1]), shelf('B', [2])],
    [shelf('C', [3]), shelf('B', [2])],
    'B:2 C:3',
  ],
  ['removed and new series', [shelf('A', [1, 2, 3])], [shelf('A', [3, 4, 1])], 'A:1,3,4'],
  ['another type of shelf with the same title', [shelf('A', [1])], [shelf('A', [2], true)], 'A:2'],
  [
    'the shelves in another order',
    [shelf('A', [1]), shelf('B', [2])],
    [shelf('B', [2]), shelf('A', [1])],
    'A:1 B:2',
  ],
])('merges %s', (_, shown, fresh, expected) => {
  expect(format(mergeStoriesInShelves(shown, fresh))).toBe(expected)
})

it('updates the details of a series without moving it', () => {
  const shown = [{ title: 'A', vertical: false, data: [series(1, 'old'), series(2)] }]
  const fresh = [{ title: 'A', vertical: false, data: [series(2), series(1, 'new')] }]
  expect(mergeStoriesInShelves(shown, fresh)[0]?.data[0]).toEqual(series(1, 'new'))
})

it('keeps the order after a return to the app, until a refresh or another language', () => {
  const respond = (...shelves: DiscoveryShelf[]) => ({ response: { shelves }, resetDeps: ['en'] })
  const one = respond(shelf('A', [1, 2]))
  const two = respond(shelf('A', [2, 1]))
  const shownAfter = (...events: Parameters<typeof stabilizeShelves>[1][]) => {
    const state = events.reduce(stabilizeShelves, { resetDeps: ['en'], hasReturned: false })
    return format(state.stableShelves ?? state.response?.shelves)
  }
  expect(shownAfter(one, two)).toBe('A:2,1')
  expect(shownAfter(one, 'returned', two)).toBe('A:2,1')
  expect(shownAfter(one, 'returned', two, 'returned', one)).toBe('A:2,1')
  expect(shownAfter(one, 'returned', two, 'returned', one, two, one)).toBe('A:1,2')
  expect(shownAfter(one, 'returned', two, 'returned', { ...one, resetDeps: ['de'] })).toBe('A:1,2')
})
