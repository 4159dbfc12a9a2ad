import {
  dateString,
  listOf,
  nullable,
  number,
  numeric,
  object,
  optional,
  type Reader,
  withDefault,
} from '../readers'

export interface Place {
  currentEpisodeId: number
  currentPosition: number
  isCompleted?: boolean
}

/** How far a viewer is in one series. */
export interface SeriesProgress {
  /** -1: none. */
  currentEpisodeId: number
  currentEpisodeNumber?: number
  /** In ms. */
  currentPosition: number
  /** In ms; 0 until a player has told it. */
  currentDuration: number
  /** -1: none. */
  branchId: number
  branchName: string
  isCompleted: boolean
  updatedAt: string
  /** Null: the viewer has not chosen. */
  isAutoUnlock: boolean | null
  countdownExpiresAt: string | null
  metadataTestVariantId?: string
  metadataTestVariantName?: string
  seriesSlug?: string
  /** Only on the device: the place last agreed with the service, then those that it was sent since. */
  known?: Place[]
  /** Only on the device: the service hasn't been sent the place, or has missed it. */
  isUnsent?: boolean
}

export const readProgress: Reader<SeriesProgress> = object({
  currentEpisodeId: numeric,
  currentEpisodeNumber: optional(numeric),
  currentPosition: withDefault(numeric, 0),
  currentDuration: withDefault(numeric, 0),
  countdownExpiresAt: nullable(dateString),
  known: optional(listOf(object<Place>({ currentEpisodeId: number, currentPosition: number }))),
})
