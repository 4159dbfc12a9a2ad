import type { DiscoveryShelf } from '@/contract/records/series'
import { mapSelectedOnboardingGenreToSeries } from '../genres/genreSeries'

interface GenreSeries {
  id: string
  seriesSlug: readonly string[]
}

/**
 * Returns parts of the slugs of series that match a genre. If the A/B test contains the genre, its list replaces the
 * default one, even if it is empty.
 */
export function getSlugParts(genre: string | undefined, fromExperiment: readonly GenreSeries[] = []) {
  if (!genre) return []
  const entry = fromExperiment.find(({ id }) => id === genre)
  return entry?.seriesSlug ?? mapSelectedOnboardingGenreToSeries[genre] ?? []
}

/** Returns the first series on the shelves whose slug contains one of `slugParts`. */
export const findFirstSeries = (
  shelves: readonly Pick<DiscoveryShelf, 'data'>[],
  slugParts: readonly string[],
) => shelves.flatMap(({ data }) => data).find(({ slug }) => slugParts.some((part) => slug?.includes(part)))
