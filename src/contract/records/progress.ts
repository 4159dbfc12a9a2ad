import { listOf, nullable, number, numeric, optional, or, type Reader, record, time } from '../readers'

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

export const readProgress: Reader<SeriesProgress> = record({
  currentEpisodeId: numeric,
  currentEpisodeNumber: optional(numeric),
  currentPosition: or(numeric, 0),
  currentDuration: or(numeric, 0),
  countdownExpiresAt: nullable(time),
  known: optional(listOf(record<Place>({ currentEpisodeId: number, currentPosition: number }))),
})
