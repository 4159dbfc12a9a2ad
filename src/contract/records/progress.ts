import { z } from 'zod'
import { notNegative } from '../values'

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
}

export const SeriesProgressBody = z.object({
  branchId: notNegative,
  branchName: z.string(),
  currentEpisodeId: notNegative,
  /** In ms. */
  currentPosition: notNegative,
  currentEpisodeNumber: notNegative,
  /** In ms. */
  currentDuration: z.number().optional(),
  seriesSlug: z.string(),
  isCompleted: z.boolean().optional(),
})
export type SeriesProgressBody = z.infer<typeof SeriesProgressBody>
