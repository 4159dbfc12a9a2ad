import { nullable, number, or, type Reader, record, time } from '../readers'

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
  /** Only on the device: the service has not been told of it yet. */
  isUnsent?: boolean
  /** Only on the device: begun before the service had told how far the viewer was, which may be further. */
  isTentative?: boolean
}

export const readProgress: Reader<SeriesProgress> = record({
  currentEpisodeId: number,
  currentPosition: or(number, 0),
  countdownExpiresAt: nullable(time),
})
