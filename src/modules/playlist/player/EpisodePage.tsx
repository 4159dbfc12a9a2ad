import { LinearGradient } from 'expo-linear-gradient'
import { useEffect, useEffectEvent, useMemo } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { isForSale, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { UnlockingLabel } from '@/modules/coins'
import { type Clip, usePlayback } from '@/modules/reel'
import { localStorage } from '@/state/storage/localStorage'
import { useTranslation } from '@/texts/useTranslation'
import { toMoviePlayback } from '../movie/timeline'
import type { Movie } from '../movie/useMovie'
import { Subtitles } from '../subtitles/Subtitles'
import { Controls } from './Controls'
import { PLAYBACK_UPDATE_RATE_MS } from './constants'
import { useOverlay } from './useOverlay'
import { VideoDebugBox } from './VideoDebugBox'
import { EpisodeWatermark } from './VideoWatermark'

interface EpisodePageProps {
  clip: Clip
  episode: PlaylistEpisode
  series: PlayerSeries
  episodeCount: number
  isOnboardingFlow: boolean
  /** Undefined if the series can't be watched in movie mode. */
  movie?: Movie
  isCurrent: boolean
  onScreencastPress: () => void
  onOpenEpisodesList: () => void
  onPlaylistHeaderBack: () => void
}

/** Shows everything on top of an episode's clip: the subtitles, the controls and an invisible area for taps. */
export function EpisodePage({
  clip,
  episode,
  movie,
  isCurrent,
  isOnboardingFlow,
  ...controls
}: EpisodePageProps) {
  const { t } = useTranslation()
  const overlay = useOverlay(clip, isOnboardingFlow)
  const hasFrame = usePlayback(clip, (info) => info.hasFrame)
  const isPlaying = usePlayback(clip, (info) => info.isPlaying)

  const playback = useMemo(
    () => (movie?.isMovieMode ? toMoviePlayback(clip, movie.timeline, episode.number) : clip),
    [clip, movie, episode.number],
  )

  function seek(value: number) {
    if (clip.get().isPlaying) overlay.hideSoon()
    if (movie?.isMovieMode) movie.seek(value)
    else clip.seek(value)
  }

  const keepOverlay = useEffectEvent(() => {
    if (!movie?.takeSeekTarget(episode.id)) return
    overlay.show()
    if (clip.get().isPlaying) overlay.hideSoon()
  })
  useEffect(() => {
    if (isCurrent) keepOverlay()
  }, [isCurrent])

  return (
    <>
      {episode.subtitlesUrl && (
        // Makes subtitles readable on a bright clip. Stays visible between two subtitles to avoid flickering.
        <LinearGradient colors={shade} locations={[0, 0.45, 1]} style={styles.subtitlesBackground} />
      )}
      <EpisodeWatermark clip={clip} episodeNumber={episode.number} />
      <Pressable
        testID="video-tap-area"
        role="button"
        aria-label={t(isPlaying ? 'playlist:pause' : 'ui:play')}
        style={StyleSheet.absoluteFill}
        disabled={isForSale(episode)}
        onPress={() => {
          const { status, isPaused } = clip.get()
          // A clip that is still loading starts automatically. The tap only shows the controls, and doesn't pause it.
          if (status === 'loading' && !isPaused) overlay.show()
          else clip.press()
        }}
      />
      {hasFrame && (
        <Subtitles
          playback={clip}
          isMovieMode={movie?.isMovieMode ?? false}
          isOverlayVisible={isCurrent && overlay.isVisible}
          subtitlesUrl={episode.subtitlesUrl}
          episodeId={episode.id}
          episodeNumber={episode.number}
          positionUpdateRateMs={PLAYBACK_UPDATE_RATE_MS}
        />
      )}
      {isCurrent && (
        <Controls
          playback={playback}
          movie={movie}
          isVisible={overlay.isVisible}
          episodeNumber={episode.number}
          onTogglePlay={clip.toggle}
          onSeekSliderStart={overlay.show}
          onSeekSliderComplete={seek}
          isOnboardingFlow={isOnboardingFlow}
          {...controls}
        />
      )}
      <UnlockingLabel episodeId={episode.id} />
      {localStorage.get('isVideoDebugVisible') && (
        <VideoDebugBox playback={clip} episodeNumber={episode.number} movie={movie} />
      )}
    </>
  )
}

const shade = ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.42)', 'rgba(0, 0, 0, 0.55)'] as const

const styles = StyleSheet.create({
  subtitlesBackground: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: '42%',
    pointerEvents: 'none',
  },
})
