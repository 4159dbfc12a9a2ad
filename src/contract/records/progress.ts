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

/** The position at which a viewer resumes a series. */
export type ResumePoint = Pick<SeriesProgress, 'currentEpisodeId' | 'currentPosition'> &
  Partial<Pick<SeriesProgress, 'currentEpisodeNumber' | 'currentDuration' | 'isCompleted'>> & {
    /** Only for reported positions, and identifies the report. In ms since the epoch. */
    sentAt?: number
  }

/** A viewer's progress in one series. */
export interface SeriesProgress {
  /** -1 if the viewer hasn't watched an episode yet. */
  currentEpisodeId: number
  currentEpisodeNumber?: number
  /** Position in the current episode, in ms. */
  currentPosition: number
  /** Duration of the current episode, in ms. 0 until the player has loaded the clip. */
  currentDuration: number
  /** -1 if the branch is unknown. */
  branchId: number
  branchName: string
  isCompleted: boolean
  updatedAt: string
  /** Null if the viewer hasn't chosen yet. Auto-unlock is then off. */
  isAutoUnlock: boolean | null
  /**
   * Only stored on the device. The state of the auto-unlock checkbox if the viewer has changed it, until the service has
   * stored this as `isAutoUnlock`.
   */
  autoUnlockChoice?: boolean
  countdownExpiresAt: string | null
  metadataTestVariantId?: string
  metadataTestVariantName?: string
  seriesSlug?: string
  /**
   * The last position that the service has confirmed, followed by those of reports without a response, which may still
   * arrive. Only stored on the device.
   */
  known?: ResumePoint[]
  /** Only stored on the device. True if the current position must still be sent, or sent again. */
  isUnsent?: boolean
  /** Only stored on the device. True if the viewer has opened an episode since the last report. */
  hasOpenedEpisode?: boolean
  /** Only stored on the device. The number of reports that have failed in a row. */
  failedReports?: number
  /**
   * Only stored on the device. True if the service's progress has to be requested before the next report, because an
   * earlier report has failed or may have arrived late.
   */
  isDoubtful?: boolean
}

export const readProgress: Reader<SeriesProgress> = object({
  currentEpisodeId: numeric,
  currentEpisodeNumber: optional(numeric),
  currentPosition: withDefault(numeric, 0),
  currentDuration: withDefault(numeric, 0),
  countdownExpiresAt: nullable(dateString),
  known: optional(listOf(object<ResumePoint>({ currentEpisodeId: number, currentPosition: number }))),
})
