import type { BranchDistribution } from '../database/documents'
import { morvelaTVSupportedLanguageCodes } from '../languageCodes'
import { listOf, mapOf, number, object, oneOf, optional, type Reader, string, withDefault } from '../readers'
import { readProgress, type SeriesProgress } from './progress'

export interface BranchAllocation {
  id: number
  name: string
  isDeprecated: boolean
  isHorizontalReady: boolean
  isActive: boolean
  episodeCount: number
}

/** A distribution without languages applies to all languages that have no distribution of their own. */
export const isGeneralDistribution = (distribution: Pick<BranchDistribution, 'languages'>) =>
  distribution.languages.length === 0

export interface SeriesDetails {
  id: number
  slug: string
  title: string
  summary: string
  coverUrl: string
  episodesCount: number
  /** The viewer's variant in an A/B test of covers and titles. */
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

/** Fields that may be missing in a response. */
const optionalDetails = {
  title: withDefault(string, ''),
  summary: withDefault(string, ''),
  coverUrl: withDefault(string, ''),
  episodesCount: withDefault(number, 0),
}

export const readSeriesDetails: Reader<SeriesDetails> = object({
  id: number,
  slug: string,
  ...optionalDetails,
})

export interface SeriesLookup extends SeriesDetails {
  isComingSoon: boolean
}

export const readSeriesLookup: Reader<SeriesLookup> = object({ id: number, slug: string, ...optionalDetails })
/** Reads the response to a lookup by slug. This response doesn't contain the slug. */
export const readSeriesMetadata: Reader<SeriesLookup> = object({ id: number, ...optionalDetails })

/** A series on a shelf, in the carousel or in the search. */
export interface DiscoverySeries extends SeriesDetails {
  promotionalCoverUrl: string
  allocatedBranchId?: number
  branchAllocationSet?: BranchAllocation[]
  branchDistributions?: BranchDistribution[]
}

const discoverySeriesFields = {
  id: number,
  slug: string,
  ...optionalDetails,
  branchAllocationSet: optional(listOf(object<BranchAllocation>({ id: number }))),
  branchDistributions: optional(
    listOf(
      object<BranchDistribution>({
        languages: listOf(oneOf(morvelaTVSupportedLanguageCodes)),
        distributionList: listOf(object<BranchDistribution['distributionList'][number]>({})),
      }),
    ),
  ),
}
const readDiscoverySeries: Reader<DiscoverySeries> = object(discoverySeriesFields)

export interface DiscoveryShelf {
  title: string
  /** True for a list with titles and summaries, false for a row of covers. */
  vertical: boolean
  data: DiscoverySeries[]
}

/** Reads a missing or invalid list of series as an empty one. */
export const readShelf: Reader<DiscoveryShelf> = object({
  data: withDefault(listOf(readDiscoverySeries), []),
})

export interface DiscoveryShelvesResponse {
  shelves: DiscoveryShelf[]
  continueWatchingSeries?: DiscoverySeries[]
  /** The viewer's progress in all series, by series id. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
  promotedSeriesList?: DiscoverySeries[]
  /** If this list isn't empty, it is shown instead of `promotedSeriesList`. */
  overridedPromotedSeriesList?: DiscoverySeries[]
  /** Time in ms until the carousel turns to the next promoted series. */
  promotedListInterval?: number
  seriesTeasersList?: Record<string, string>
  coverSize?: { width?: number; height?: number }
}

export const readShelves: Reader<DiscoveryShelvesResponse> = object({
  shelves: listOf(object<DiscoveryShelf>({ data: listOf(readDiscoverySeries) })),
  continueWatchingSeries: optional(listOf(readDiscoverySeries)),
  seriesInProgress: optional(mapOf(readProgress)),
  seriesIdsThatWereMigrated: optional(listOf(number)),
  promotedSeriesList: optional(listOf(readDiscoverySeries)),
  overridedPromotedSeriesList: optional(listOf(readDiscoverySeries)),
  promotedListInterval: optional(number),
  seriesTeasersList: optional(mapOf(string)),
  coverSize: optional(
    object<NonNullable<DiscoveryShelvesResponse['coverSize']>>({
      width: optional(number),
      height: optional(number),
    }),
  ),
})

export interface SearchSeries extends DiscoverySeries {
  successRate: number
  baseTitle: string
  tags: { tagIds: number[] }
  castMembers: { castMemberIds: number[] }
}

export interface SearchPrefetchData {
  seriesList: SearchSeries[]
  tags: { tagId: number; name: string }[]
  castMembers: { id: number; firstName: string; lastName: string }[]
}

export const readSearchData: Reader<SearchPrefetchData> = object({
  seriesList: listOf(
    object<SearchSeries>({
      ...discoverySeriesFields,
      baseTitle: withDefault(string, ''),
      tags: withDefault(object<SearchSeries['tags']>({ tagIds: listOf(number) }), { tagIds: [] }),
      castMembers: withDefault(object<SearchSeries['castMembers']>({ castMemberIds: listOf(number) }), {
        castMemberIds: [],
      }),
    }),
  ),
  tags: withDefault(listOf(object<SearchPrefetchData['tags'][number]>({ tagId: number, name: string })), []),
  castMembers: withDefault(listOf(object<SearchPrefetchData['castMembers'][number]>({ id: number })), []),
})

/** An entry in a list of recommendations. The service sorts the list, the best recommendation first. */
export interface SeriesRecommendation {
  seriesId: number
}
