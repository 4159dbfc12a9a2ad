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

/** This distribution applies to all languages that have none of their own. */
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

/** Fields without which a series can still be shown. */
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
/** Without a slug, which the caller has used to look up the series. */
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
  /** Shown as a list with titles and summaries, not as a row of covers. */
  vertical: boolean
  data: DiscoverySeries[]
}

/** A single shelf may be empty. */
export const readShelf: Reader<DiscoveryShelf> = object({
  data: withDefault(listOf(readDiscoverySeries), []),
})

export interface DiscoveryShelvesResponse {
  shelves: DiscoveryShelf[]
  continueWatchingSeries?: DiscoverySeries[]
  /** All of the viewer's progress, by series id. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
  promotedSeriesList?: DiscoverySeries[]
  /** Replaces `promotedSeriesList` unless it is empty. */
  overridedPromotedSeriesList?: DiscoverySeries[]
  /** In ms. */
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

/** Responses start with the best recommendation. */
export interface SeriesRecommendation {
  seriesId: number
}
