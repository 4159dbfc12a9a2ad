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

/** Where a viewer resumes a series. */
export type ResumePoint = Pick<SeriesProgress, 'currentEpisodeId' | 'currentPosition'> &
  Partial<Pick<SeriesProgress, 'currentEpisodeNumber' | 'currentDuration' | 'isCompleted'>>

/** A viewer's progress in one series. */
export interface SeriesProgress {
  /** -1 if there is none. */
  currentEpisodeId: number
  currentEpisodeNumber?: number
  /** In ms. */
  currentPosition: number
  /** In ms. 0 until the player has loaded the clip. */
  currentDuration: number
  /** -1 if there is none. */
  branchId: number
  branchName: string
  isCompleted: boolean
  updatedAt: string
  /** Null if the viewer hasn't chosen yet. */
  isAutoUnlock: boolean | null
  countdownExpiresAt: string | null
  metadataTestVariantId?: string
  metadataTestVariantName?: string
  seriesSlug?: string
  /** Only on the device: the last point that the service has confirmed, then those that were sent since. */
  known?: ResumePoint[]
  /** Only on the device: the service may not have received the current point. */
  isUnsent?: boolean
}

export const readProgress: Reader<SeriesProgress> = object({
  currentEpisodeId: numeric,
  currentEpisodeNumber: optional(numeric),
  currentPosition: withDefault(numeric, 0),
  currentDuration: withDefault(numeric, 0),
  countdownExpiresAt: nullable(dateString),
  known: optional(listOf(object<ResumePoint>({ currentEpisodeId: number, currentPosition: number }))),
})
