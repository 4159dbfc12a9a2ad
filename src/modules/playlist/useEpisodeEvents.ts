import { useRef } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { performanceLogging } from '@/analytics/performanceLogging'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { sendEvent } from '@/modules/crm'
import { usePrefetchHome } from '@/modules/discovery'
import { useRatingPromptInPlayer } from '@/modules/rateUs'
import type { Clip, ReelEvents } from '@/modules/reel'
import { ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import { trackClipFault } from './trackClipFault'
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
  source: initialSource,
  jumpTo,
  pause,
  progressSync,
  onBack,
}: EpisodeEventsProps) {
  const { seriesId, seriesSlug, seriesTitle, branchId, branchName } = series
  const { metadataTestVariantId, metadataTestVariantName } = series
  const variant = { metadataTestVariantId, metadataTestVariantName }
  const offerNextSeries = useNextSeries(seriesId, onBack)
  const prefetchHome = usePrefetchHome()
  const interruptForRating = useRatingPromptInPlayer(pause)
  const source = useRef(initialSource)
  const isCoverTestTracked = useRef(false)
  /** The time when the current episode came into view. Undefined after its loading time has been logged. */
  const enteredAt = useRef<number>(undefined)
  /** Clips whose loading time has been logged. When the viewer returns to one of them, it is already loaded. */
  const timedClips = useRef(new WeakSet<Clip>())

  const find = ({ source: { id } }: Clip) => episodes.find((episode) => episode.id === id)

  function openNext(episode: PlaylistEpisode) {
    const index = episodes.indexOf(episode)
    if (index < episodes.length - 1) {
      source.current = 'playback-next-episode'
      try {
        jumpTo(index + 1)
      } catch (error) {
        const extra = { totalEpisodesPublished: episodes.length, currentIndex: index }
        sendErrorToSentry({ name: 'PlaylistScrollError', error, context: { extra } })
      }
      return
    }
    trackInfo('series-finished', { seriesId, seriesSlug, seriesTitle, branchId, branchName })
    void sendEvent({ eventName: 'seriesFinished', dataFields: { seriesId, storyTitle: seriesTitle } })
    progressSync.finishSeries(episode)
    void offerNextSeries()
  }

  const events: ReelEvents = {
    onEnter(clip) {
      enteredAt.current = performance.now()
      const episode = find(clip)
      if (episode) progressSync.enter(episode, clip)
    },

    onStart(clip) {
      const episode = find(clip)
      if (!episode || interruptForRating()) return
      const { seriesTitle: _, ...payload } = describeEpisode(series, episode)
      trackInfo('episode-start_playing', { ...payload, source: source.current, ...variant })
      if (episode.number !== 1 || !variant.metadataTestVariantId || isCoverTestTracked.current) return
      isCoverTestTracked.current = true
      trackInfo('User entered AB test', { seriesId, testKey: `cover_ab_test_${seriesId}`, ...variant })
    },

    onPlaying(clip) {
      // After onboarding, the viewer goes from the player to the home screen, so prefetch its data.
      if (initialSource === ONBOARDING_SERIES_SOURCE) void prefetchHome()
      const episode = find(clip)
      if (!episode) return
      progressSync.handlePlaying(episode, clip)
      if (enteredAt.current === undefined || timedClips.current.has(clip)) return
      timedClips.current.add(clip)
      const loadTime = performance.now() - enteredAt.current
      performanceLogging.logEpisodeLoadTime({
        loadTime,
        metadata: { seriesSlug, seriesId, episodeNumber: episode.number },
      })
      enteredAt.current = undefined
    },

    onSeek: progressSync.handleSeek,
    onLeave: (_, last) => progressSync.leave(last),

    onEnd(clip) {
      const episode = find(clip)
      if (!episode) return
      const { id: episodeId, number: episodeNumber, title: episodeTitle, cost } = episode
      trackInfo('episode-finished', { ...describeEpisode(series, episode), cost, episodeTitle, ...variant })
      void sendEvent({
        eventName: 'episodeFinished',
        dataFields: { seriesId, episodeId, episodeNumber, storyTitle: seriesTitle },
      })
      openNext(episode)
    },

    onFault(clip, fault, error) {
      const episode = find(clip)
      if (episode) trackClipFault(fault, error, { series, episode, clip })
    },
  }

  return {
    events,
    /** Sets how the viewer reaches the next episode, for analytics events. */
    setSource(newSource: 'user-scroll' | 'episode-list') {
      source.current = newSource
    },
  }
}
