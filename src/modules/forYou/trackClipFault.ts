import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import type { Clip, ClipFault } from '@/modules/reel'

export function trackClipFault({ source: { uri } }: Clip, fault: ClipFault, error: unknown) {
  if (fault === 'lost stream') {
    trackInfo('for_you_video_player-error-reload', { error: error || 'Unknown error', uri })
  } else if (fault === 'load') {
    trackInfo('for_you_video_player-error-reload-failed', { error })
  } else if (!/^(\w*error: )?seeking interrupted/i.test(String(error))) {
    const extra = { message: 'Error handling video player action', action: fault }
    sendErrorToSentry({ name: 'ForYouVideoPlayerError', error, context: { extra } })
  }
}
