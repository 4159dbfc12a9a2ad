import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { PlaybackInfo } from './playback'

/** What every page of a series shares. */
export interface PlayedSeries {
  id: number
  slug: string
  title: string
  /** Without the trailer. */
  episodeCount: number
  isOnboardingFlow: boolean
}

/** What the episode in view tells the playlist. */
export interface PlayerEvents {
  onEpisodeStartsPlaying: (episode: PlaylistEpisode) => void
  onFinish: (episode: PlaylistEpisode) => void
  onLockedEpisodeReached: (episode: PlaylistEpisode) => void
  /** It has become the one in view. */
  onUpdateProgress: (episode: PlaylistEpisode, positionMillis: number) => void
  /** Now and then while it plays. */
  onUpdatePosition: (episode: PlaylistEpisode, info: PlaybackInfo) => void
  /** On coming into view, and each time that its position is heard of. */
  onLivePositionUpdate: (episode: PlaylistEpisode, info: PlaybackInfo) => void
  onOpenEpisodesList: () => void
  onPlaylistHeaderBack: () => void
}

/** What the playlist asks of an episode. */
export interface VideoPlayerHandle {
  /** Saves the time until its page is drawn as the one in view. */
  startAhead: () => void
  play: () => void
  /** It holds still until it is played, or may start by itself again. */
  pause: () => void
  clearPauseByExternalTriggerFlag: () => void
}
