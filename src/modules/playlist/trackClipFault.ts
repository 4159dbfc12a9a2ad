import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import type { Clip, ClipFault } from '@/modules/reel'

interface FaultyClip {
  series: PlayerSeries
  episode: PlaylistEpisode
  clip: Clip
}

export function trackClipFault(fault: ClipFault, error: unknown, { series, episode, clip }: FaultyClip) {
  const { id: episodeId, number: episodeNumber } = episode
  const { uri } = clip.source
  switch (fault) {
    case 'lost stream':
      return trackInfo('video_player-error-reload', { episodeId, episodeNumber, uri, error })
    case 'load':
      return trackInfo('video_player-error-reload-failed', { error })
    case 'seek':
      return trackInfo('video_player-seek_failed_attempt', { error })
    case 'pause':
      return trackInfo('video_player-pause_failed_attempt', { ...series, ...episode, error })
    case 'query':
      return trackInfo('video_player-is_paused_query_failed_attempt', { ...series, ...episode, error })
    case 'close': {
      const { seriesId, branchId, branchName } = series
      return trackInfo('videoplayer-pause-attempt-error', { seriesId, branchId, branchName, error })
    }
    case 'negative position':
      return trackInfo('video_player-negative_current_position_detected', {
        episodeId,
        episodeNumber,
        uri,
        currentTime: Number(error) / 1000,
        currentPlayer_duration: clip.get().durationMillis / 1000,
      })
    default: {
      const extra = { message: 'Video player action failed', episodeId, action: fault }
      sendErrorToSentry({ name: 'VideoPlayerError', error, context: { extra } })
    }
  }
}
