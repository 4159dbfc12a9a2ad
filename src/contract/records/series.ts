import type { BranchDistribution } from '../database/documents'
import { morvelaTVSupportedLanguageCodes } from '../languageCodes'
import { listOf, mapOf, number, oneOf, optional, or, type Reader, record, text } from '../readers'
import { readProgress, type SeriesProgress } from './progress'

export interface BranchAllocation {
  id: number
  name: string
  isDeprecated: boolean
  isHorizontalReady: boolean
  isActive: boolean
  episodeCount: number
}

/** True for the one that serves every language without a distribution of its own. */
export const isGeneralDistribution = (distribution: Pick<BranchDistribution, 'languages'>) =>
  distribution.languages.length === 0

/** One series as the series routes answer it. */
export interface SeriesDetails {
  id: number
  slug: string
  title: string
  summary: string
  coverUrl: string
  episodesCount: number
  /** The variant of the cover test under which the series is shown. */
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

/** A series that lacks one of them is shown without. */
const shown = {
  title: or(text, ''),
  summary: or(text, ''),
  coverUrl: or(text, ''),
  episodesCount: or(number, 0),
}

export const readSeriesDetails: Reader<SeriesDetails> = record({ id: number, slug: text, ...shown })

export interface SeriesLookup extends SeriesDetails {
  isComingSoon: boolean
}

export const readSeriesLookup: Reader<SeriesLookup> = record({ id: number, slug: text, ...shown })
/** For who has asked by the slug. */
export const readSeriesMetadata: Reader<SeriesLookup> = record({ id: number, ...shown })

/** A series as shelves, carousels and the search give it. */
export interface DiscoverySeries extends SeriesDetails {
  promotionalCoverUrl: string
  allocatedBranchId?: number
  branchAllocationSet?: BranchAllocation[]
  branchDistributions?: BranchDistribution[]
}

const discoverySeriesFields = {
  id: number,
  slug: text,
  ...shown,
  branchAllocationSet: optional(listOf(record<BranchAllocation>({ id: number }))),
  branchDistributions: optional(
    listOf(
      record<BranchDistribution>({
        languages: listOf(oneOf(morvelaTVSupportedLanguageCodes)),
        distributionList: listOf(record<BranchDistribution['distributionList'][number]>({})),
      }),
    ),
  ),
}
const readDiscoverySeries: Reader<DiscoverySeries> = record(discoverySeriesFields)

export interface DiscoveryShelf {
  title: string
  /** Rows of title and summary, where others are a row of covers. */
  vertical: boolean
  data: DiscoverySeries[]
}

/** One that was asked for by itself: it has a title at least. */
export const readShelf: Reader<DiscoveryShelf> = record({ data: or(listOf(readDiscoverySeries), []) })

export interface DiscoveryShelvesResponse {
  shelves: DiscoveryShelf[]
  continueWatchingSeries?: DiscoverySeries[]
  /** All of the viewer's progress: it replaces what the app holds. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
  promotedSeriesList?: DiscoverySeries[]
  /** When not empty, shown in place of the promoted list. */
  overridedPromotedSeriesList?: DiscoverySeries[]
  /** In ms. */
  promotedListInterval?: number
  seriesTeasersList?: Record<string, string>
  coverSize?: { width?: number; height?: number }
}

export const readShelves: Reader<DiscoveryShelvesResponse> = record({
  shelves: listOf(record<DiscoveryShelf>({ data: listOf(readDiscoverySeries) })),
  continueWatchingSeries: optional(listOf(readDiscoverySeries)),
  seriesInProgress: optional(mapOf(readProgress)),
  seriesIdsThatWereMigrated: optional(listOf(number)),
  promotedSeriesList: optional(listOf(readDiscoverySeries)),
  overridedPromotedSeriesList: optional(listOf(readDiscoverySeries)),
  promotedListInterval: optional(number),
  seriesTeasersList: optional(mapOf(text)),
  coverSize: optional(
    record<NonNullable<DiscoveryShelvesResponse['coverSize']>>({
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

export const readSearchData: Reader<SearchPrefetchData> = record({
  seriesList: listOf(
    record<SearchSeries>({
      ...discoverySeriesFields,
      baseTitle: or(text, ''),
      tags: or(record<SearchSeries['tags']>({ tagIds: listOf(number) }), { tagIds: [] }),
      castMembers: or(record<SearchSeries['castMembers']>({ castMemberIds: listOf(number) }), {
        castMemberIds: [],
      }),
    }),
  ),
  tags: or(listOf(record<SearchPrefetchData['tags'][number]>({ tagId: number, name: text })), []),
  castMembers: or(listOf(record<SearchPrefetchData['castMembers'][number]>({ id: number })), []),
})

/** The best one comes first. */
export interface SeriesRecommendation {
  seriesId: number
}
