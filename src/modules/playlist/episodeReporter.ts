import { AppState } from 'react-native'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import type { Clip, PlaybackInfo } from '@/modules/reel'
import { type SeriesProgressReport, updateSeriesProgress } from '@/modules/series'
import { createThrottle } from '@/state/throttle'

export interface ProgressReport {
  eventType: SeriesProgressReport['eventType']
  positionMillis: number
  durationMillis?: number
  isCompleted?: boolean
}

/** Stores and tracks the viewer's progress. */
export function reportProgress(
  series: PlayerSeries,
  episode: PlaylistEpisode,
  { eventType, positionMillis, durationMillis, isCompleted = false }: ProgressReport,
) {
  const { seriesId, seriesSlug, branchId, branchName, metadataTestVariantId, metadataTestVariantName } =
    series
  const position = Math.round(positionMillis)
  trackInfo(eventType, {
    ...describeEpisode(series, episode),
    cost: episode.cost,
    episodeTitle: episode.title,
    position,
    isCompleted,
    metadataTestVariantId,
    metadataTestVariantName,
  })
  updateSeriesProgress({
    eventType,
    seriesId,
    seriesSlug,
    branchId,
    branchName,
    currentEpisodeId: episode.id,
    currentEpisodeNumber: episode.number,
    currentPosition: position,
    // Rounded like the position, so that both are equal at the end of the episode.
    currentDuration: durationMillis && Math.round(durationMillis),
    isCompleted,
  })
}

const OPENING_DELAY_MS = 250
const POSITION_INTERVAL_MS = 5000
/**
 * While the app isn't active, smaller changes of the position aren't reported. The clip still plays for a moment when
 * the viewer leaves, but iOS may delay that report until they return. It could then overwrite newer progress from
 * another device.
 */
const BACKGROUND_TOLERANCE_MS = 1000

/** Reports that the viewer has opened an episode, and then where they are in it, until they leave it. */
export function createEpisodeReporter(clip: Clip, report: (report: ProgressReport) => void) {
  const start = clip.get().positionMillis
  let reportedMillis = Number.NEGATIVE_INFINITY

  /** Reports the position, unless that has already happened. */
  function reportPosition({ positionMillis, durationMillis }: PlaybackInfo = clip.get()) {
    const toleranceMs = AppState.currentState === 'active' ? 1 : BACKGROUND_TOLERANCE_MS
    if (Math.abs(positionMillis - reportedMillis) < toleranceMs) return
    reportedMillis = positionMillis
    report({ eventType: 'episode-position', positionMillis, durationMillis })
  }

  const positions = createThrottle(() => {
    // The viewer may be watching in a second player in front of this one, whose progress counts.
    if (!clip.get().isCovered) reportPosition()
  }, POSITION_INTERVAL_MS)
  positions.call()
  const timer = setTimeout(
    () => report({ eventType: 'series-progress', positionMillis: start }),
    OPENING_DELAY_MS,
  )
  return {
    reportPosition,
    /** Like `reportPosition`, but at most once in 5 s. */
    reportPositionSoon: positions.call,
    /** Reports the position even if it is unchanged. */
    repeatPosition() {
      reportedMillis = Number.NEGATIVE_INFINITY
      positions.call()
    },
    leave(last: PlaybackInfo) {
      clearTimeout(timer)
      positions.drop()
      reportPosition(last)
    },
  }
}
