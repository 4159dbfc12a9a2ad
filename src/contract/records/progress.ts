import { nullable, number, optional, or, type Reader, record, time } from '../readers'

type LeftPlace = Pick<SeriesProgress, 'currentEpisodeId' | 'currentPosition' | 'updatedAt' | 'isUnsent'>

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
  /** Only on the device: what it held when the viewer went on before the service had told where they were. */
  wentOnFrom?: LeftPlace
}

export const readProgress: Reader<SeriesProgress> = record({
  currentEpisodeId: number,
  currentPosition: or(number, 0),
  countdownExpiresAt: nullable(time),
  wentOnFrom: optional(
    record<LeftPlace>({ currentEpisodeId: number, currentPosition: number, updatedAt: time }),
  ),
})
