import type { SeriesProgress } from '@/contract/records/progress'
import type { DiscoverySeries, DiscoveryShelf } from '@/contract/records/series'

/** Series by id. `originalPosition` is the position of the series if all shelves are joined into one list. */
export type SeriesMap = Record<string, DiscoverySeries & { originalPosition: number }>

/**
 * Collects the series of all shelves. If several shelves contain the same series, the details from the last one are
 * used.
 */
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

/**
 * Creates the shelf "Continue Watching" from the series that the viewer has started but not finished, the last watched
 * first.
 */
export function createContinueWatchingShelf(sources: ContinueWatching): DiscoveryShelf {
  const remote = new Map(sources.remoteProgressData.map((series) => [series.id, series]))
  const data = Object.entries(sources.localProgressData)
    .filter(([, { currentEpisodeId, isCompleted }]) => currentEpisodeId !== -1 && !isCompleted)
    .map(([id, { updatedAt }]) => ({ id: Number(id), updatedAt: new Date(updatedAt) }))
    // Move series with an invalid date to the end.
    .sort((a, b) => (b.updatedAt.getTime() || 0) - (a.updatedAt.getTime() || 0))
    .flatMap(({ id, updatedAt }) => {
      const series = remote.get(id) ?? sources.remoteAllSeriesDetails[id]
      return series ? [{ ...series, updatedAt }] : []
    })
  return { title: sources.title, data, vertical: false }
}
