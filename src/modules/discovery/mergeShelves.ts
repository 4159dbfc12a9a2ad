import type { DiscoveryShelf } from '@/contract/records/series'

export const getShelfKey = ({ title, vertical }: DiscoveryShelf) =>
  `${title}::${vertical ? 'vertical' : 'horizontal'}`

/** Updates the shown items, but keeps their order. Removes missing items, and appends new ones. */
function mergeKeepingOrder<T>(
  shown: T[],
  fresh: T[],
  keyOf: (item: T) => unknown,
  merge: (item: T, update: T) => T,
) {
  const updates = new Map(fresh.map((item) => [keyOf(item), item]))
  const shownKeys = new Set(shown.map(keyOf))
  return [
    ...shown.flatMap((item) => {
      const update = updates.get(keyOf(item))
      return update ? [merge(item, update)] : []
    }),
    ...fresh.filter((item) => !shownKeys.has(keyOf(item))),
  ]
}

export const mergeStoriesInShelves = (shown: DiscoveryShelf[], fresh: DiscoveryShelf[]): DiscoveryShelf[] =>
  mergeKeepingOrder(shown, fresh, getShelfKey, (shelf, update) => ({
    ...shelf,
    ...update,
    data: mergeKeepingOrder(
      shelf.data,
      update.data,
      (series) => series.id,
      (series, freshSeries) => ({ ...series, ...freshSeries }),
    ),
  }))
