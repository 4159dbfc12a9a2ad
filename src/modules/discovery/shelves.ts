import type { SeriesProgress } from '@/contract/records/progress'
import type { DiscoverySeries, DiscoveryShelf } from '@/contract/records/series'

/** By series id, each with the rank of its first place on the shelves. */
export type SeriesMap = Record<string, DiscoverySeries & { originalPosition: number }>

/** Of a series that stands on several shelves the last copy counts. */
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

/** The series begun on this device and not finished, the latest first. */
export function createContinueWatchingShelf(sources: ContinueWatching): DiscoveryShelf {
  const remote = new Map(sources.remoteProgressData.map((series) => [series.id, series]))
  const data = Object.entries(sources.localProgressData)
    .filter(([, progress]) => !progress.isCompleted)
    .map(([id, { updatedAt }]) => ({ id: Number(id), updatedAt: new Date(updatedAt) }))
    // A time that can't be read goes to the end.
    .sort((a, b) => (b.updatedAt.getTime() || 0) - (a.updatedAt.getTime() || 0))
    .flatMap(({ id, updatedAt }) => {
      const series = remote.get(id) ?? sources.remoteAllSeriesDetails[id]
      return series ? [{ ...series, updatedAt }] : []
    })
  return { title: sources.title, data, vertical: false }
}

export const getShelfKey = ({ title, vertical }: DiscoveryShelf) =>
  `${title}::${vertical ? 'vertical' : 'horizontal'}`

/** What the viewer sees keeps its order and takes the fresh contents; what is new comes last. */
function mergeInHeldOrder<T>(
  held: T[],
  fresh: T[],
  keyOf: (item: T) => unknown,
  merge: (item: T, update: T) => T,
) {
  const updates = new Map(fresh.map((item) => [keyOf(item), item]))
  const heldKeys = new Set(held.map(keyOf))
  return [
    ...held.flatMap((item) => {
      const update = updates.get(keyOf(item))
      return update ? [merge(item, update)] : []
    }),
    ...fresh.filter((item) => !heldKeys.has(keyOf(item))),
  ]
}

export const mergeStoriesInShelves = (held: DiscoveryShelf[], fresh: DiscoveryShelf[]): DiscoveryShelf[] =>
  mergeInHeldOrder(held, fresh, getShelfKey, (shelf, update) => ({
    ...shelf,
    ...update,
    data: mergeInHeldOrder(
      shelf.data,
      update.data,
      (series) => series.id,
      (series, freshSeries) => ({ ...series, ...freshSeries }),
    ),
  }))
