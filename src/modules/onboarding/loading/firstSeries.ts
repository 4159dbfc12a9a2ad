import type { DiscoveryShelf } from '@/contract/records/series'
import { mapSelectedOnboardingGenreToSeries } from '../genres/genreSeries'

interface GenreSeries {
  id: string
  seriesSlug: readonly string[]
}

/** Parts of the slugs that fit a genre: the experiment's where it has the genre, even if it names none. */
export function getSlugParts(genre: string | undefined, fromExperiment: readonly GenreSeries[] = []) {
  if (!genre) return []
  const entry = fromExperiment.find(({ id }) => id === genre)
  return entry?.seriesSlug ?? mapSelectedOnboardingGenreToSeries[genre] ?? []
}

/** The earliest on the shelves wins, whichever part its slug holds. */
export const findFirstSeries = (
  shelves: readonly Pick<DiscoveryShelf, 'data'>[],
  slugParts: readonly string[],
) => shelves.flatMap(({ data }) => data).find(({ slug }) => slugParts.some((part) => slug?.includes(part)))
