import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { usePrefetchHome } from '@/modules/discovery'
import { useRatingPromptInPlayer } from '@/modules/rateUs'
import type { Clip, ReelEvents } from '@/modules/reel'
import { ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import { trackClipFault } from './trackClipFault'
import { useEpisodeTracking } from './useEpisodeTracking'
import { useNextSeries } from './useNextSeries'
import type { ProgressSync } from './useProgressSync'

interface EpisodeEventsProps {
  series: PlayerSeries
  episodes: PlaylistEpisode[]
  /** The screen that opened the player, for analytics events. */
  source: string
  jumpTo: (page: number) => void
  pause: () => void
  progressSync: ProgressSync
  onBack: () => void
}

/** Handles the reel's events: tracks them, updates the progress, and opens the next episode or series. */
export function useEpisodeEvents({
  series,
  episodes,
  source,
  jumpTo,
  pause,
  progressSync,
  onBack,
}: EpisodeEventsProps) {
  const { setSource, ...tracking } = useEpisodeTracking(series, source)
  const offerNextSeries = useNextSeries(series.seriesId, onBack)
  const prefetchHome = usePrefetchHome()
  const interruptForRating = useRatingPromptInPlayer(pause)

  /** Creates a callback for the reel. It has no effect if the clip's episode has been removed from the series. */
  function withEpisode<Details extends unknown[]>(
    handle: (episode: PlaylistEpisode, clip: Clip, ...details: Details) => void,
  ) {
    return (clip: Clip, ...details: Details) => {
      const episode = episodes.find(({ id }) => id === clip.source.id)
      if (episode) handle(episode, clip, ...details)
    }
  }

  function openNext(episode: PlaylistEpisode) {
    const index = episodes.indexOf(episode)
    if (index === episodes.length - 1) {
      tracking.trackSeriesEnd()
      progressSync.finishSeries(episode)
      void offerNextSeries()
      return
    }
    setSource('playback-next-episode')
    try {
      jumpTo(index + 1)
    } catch (error) {
      const extra = { totalEpisodesPublished: episodes.length, currentIndex: index }
      sendErrorToSentry({ name: 'PlaylistScrollError', error, context: { extra } })
    }
  }

  const events: ReelEvents = {
    onEnter: withEpisode((episode, clip) => {
      tracking.trackEnter(clip)
      progressSync.enter(episode, clip)
    }),
    onStart: withEpisode((episode) => {
      const isInterrupted = interruptForRating()
      if (!isInterrupted) tracking.trackStart(episode)
    }),
    onPlaying: withEpisode((episode, clip) => {
      // After onboarding, the viewer goes from the player to the home screen, so prefetch its data.
      if (source === ONBOARDING_SERIES_SOURCE) void prefetchHome()
      progressSync.handlePlaying(episode, clip)
      tracking.trackPlaying(episode, clip)
    }),
    onSeek: progressSync.handleSeek,
    onLeave: (_, last) => progressSync.leave(last),
    onEnd: withEpisode((episode) => {
      tracking.trackEnd(episode)
      openNext(episode)
    }),
    onFault: withEpisode((episode, clip, fault, error) =>
      trackClipFault(fault, error, { series, episode, clip }),
    ),
  }

  return { events, setSource }
}
