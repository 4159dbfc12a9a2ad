import type { SeriesProgress } from '@/contract/records/progress'
import type { DiscoverySeries, DiscoveryShelf } from '@/contract/records/series'

/** Series by id, each with its rank on the shelves. */
export type SeriesMap = Record<string, DiscoverySeries & { originalPosition: number }>

/** If several shelves contain a series, the details of the last one are used. */
export function extractSeriesDetails(shelves: DiscoveryShelf[]): SeriesMap {
  const map: SeriesMap = {}
  let count = 0
  for (const series of shelves.flatMap((shelf) => shelf.data)) {
    map[series.id] = { ...series, originalPosition: map[series.id]?.originalPosition ?? count++ }
  }
  return map
}

interface ContinueWatching {
  title: string
  remoteProgressData: DiscoverySeries[]
  localProgressData: Record<string, SeriesProgress>
  remoteAllSeriesDetails: SeriesMap
}

/** The series that the viewer has started and not finished, the latest first. */
export function createContinueWatchingShelf(sources: ContinueWatching): DiscoveryShelf {
  const remote = new Map(sources.remoteProgressData.map((series) => [series.id, series]))
  const data = Object.entries(sources.localProgressData)
    .filter(([, progress]) => !progress.isCompleted)
    .map(([id, { updatedAt }]) => ({ id: Number(id), updatedAt: new Date(updatedAt) }))
    // Series with an invalid date go to the end.
    .sort((a, b) => (b.updatedAt.getTime() || 0) - (a.updatedAt.getTime() || 0))
    .flatMap(({ id, updatedAt }) => {
      const series = remote.get(id) ?? sources.remoteAllSeriesDetails[id]
      return series ? [{ ...series, updatedAt }] : []
    })
  return { title: sources.title, data, vertical: false }
}

export const getShelfKey = ({ title, vertical }: DiscoveryShelf) =>
  `${title}::${vertical ? 'vertical' : 'horizontal'}`

/** Updates the shown items without moving them. New items go to the end. */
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
