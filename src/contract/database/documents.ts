import type { LanguageCode } from '../languageCodes'

// Types of the values in the database's JSON columns.

export interface CastMemberIds {
  castMemberIds: number[]
}

export interface TagIds {
  tagIds: number[]
}

export interface BranchEntry {
  id: number
  name: string
  isActive?: boolean
  isDeprecated?: boolean
  isHorizontalReady?: boolean
}

export interface BranchDistribution {
  uid: string
  /** If this list is empty, the distribution applies to all languages that have no distribution of their own. */
  languages: LanguageCode[]
  distributionList: { branchId: number; chance: number }[]
}

export interface MetadataTests {
  distributions: {
    uid: string
    languages: LanguageCode[]
    startDate?: string
    endDate?: string
    variants: {
      uid: string
      name: string
      alias?: string
      controlTarget?: string | null
      overrides: {
        coverUrl?: string
        title?: string
        summary?: string
        promotionalCoverUrl?: string
        bannerUrl?: string
      }
      chance: number
    }[]
  }[]
}

export interface VideoSplit {
  startTimestamp: string
  endTimestamp: string
}
