import type { BranchDistribution } from '../database/documents'
import type { SeriesProgress } from './progress'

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

export interface SeriesLookup extends SeriesDetails {
  isComingSoon: boolean
}

/** A series as shelves, carousels and the search give it. */
export interface DiscoverySeries extends SeriesDetails {
  promotionalCoverUrl: string
  allocatedBranchId?: number
  branchAllocationSet?: BranchAllocation[]
  branchDistributions?: BranchDistribution[]
}

export interface DiscoveryShelf {
  title: string
  /** Rows of title and summary, where others are a row of covers. */
  vertical: boolean
  data: DiscoverySeries[]
}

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

/** The best one comes first. */
export interface SeriesRecommendation {
  seriesId: number
}
