import { useRef } from 'react'
import { performanceLogging } from '@/analytics/performanceLogging'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { sendEvent } from '@/modules/crm'
import { usePrefetchHome } from '@/modules/discovery'
import { useRatingPromptInPlayer } from '@/modules/rateUs'
import type { Clip, ReelEvents } from '@/modules/reel'
import { ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import { describeEpisode } from './playlistFacts'
import { trackClipFault } from './trackClipFault'
import { useNextSeries } from './useNextSeries'
import type { ViewerPlace } from './useViewerPlace'

interface EpisodeEventsProps {
  facts: PlayerSeries
  episodes: PlaylistEpisode[]
  /** Of the route: where the viewer came from. */
  source: string
  jumpTo: (page: number) => void
  pause: () => void
  viewerPlace: ViewerPlace
  onBack: () => void
}

/** What follows when episodes start, end or are left. */
export function useEpisodeEvents({
  facts,
  episodes,
  source: initialSource,
  jumpTo,
  pause,
  viewerPlace,
  onBack,
}: EpisodeEventsProps) {
  const { seriesId, seriesSlug, seriesTitle, branchId, branchName, ...variant } = facts
  const offerNextSeries = useNextSeries(seriesId, onBack)
  const prepareHome = usePrefetchHome()
  const interruptForRating = useRatingPromptInPlayer(pause)
  const source = useRef(initialSource)
  const isCoverTestTracked = useRef(false)
  /** When the episode in view came there, until it plays. */
  const arrival = useRef<number>(undefined)
  /** On a return they are there already, which says nothing of their loading. */
  const timedClips = useRef(new WeakSet<Clip>())

  const find = ({ source: { id } }: Clip) => episodes.find((episode) => episode.id === id)

  function moveOn(episode: PlaylistEpisode) {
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
    viewerPlace.finishSeries(episode)
    void offerNextSeries()
  }

  const events: ReelEvents = {
    onEnter(clip) {
      arrival.current = performance.now()
      const episode = find(clip)
      if (episode) viewerPlace.enter(episode, clip)
    },

    onStart(clip) {
      const episode = find(clip)
      if (!episode || interruptForRating()) return
      trackInfo('episode-start_playing', {
        seriesId,
        seriesSlug,
        episodeId: episode.id,
        episodeNumber: episode.number,
        branchId,
        branchName,
        source: source.current,
        ...variant,
      })
      if (episode.number !== 1 || !variant.metadataTestVariantId || isCoverTestTracked.current) return
      isCoverTestTracked.current = true
      trackInfo('User entered AB test', { seriesId, testKey: `cover_ab_test_${seriesId}`, ...variant })
    },

    onPlaying(clip) {
      viewerPlace.handlePlaying(clip.get().isPlaying)
      // Their first series: the shelves of the genre that they have just chosen come next.
      if (initialSource === ONBOARDING_SERIES_SOURCE) void prepareHome()
      const episodeNumber = find(clip)?.number
      if (arrival.current === undefined || episodeNumber === undefined || timedClips.current.has(clip)) return
      timedClips.current.add(clip)
      const loadTime = performance.now() - arrival.current
      performanceLogging.logEpisodeLoadTime({ loadTime, metadata: { seriesSlug, seriesId, episodeNumber } })
      arrival.current = undefined
    },

    onSeek: viewerPlace.handleSeek,
    onLeave: (_, last) => viewerPlace.leave(last),

    onEnd(clip) {
      const episode = find(clip)
      if (!episode) return
      const { id: episodeId, number: episodeNumber, title: episodeTitle } = episode
      trackInfo('episode-finished', { ...describeEpisode(facts, episode), episodeTitle, ...variant })
      void sendEvent({
        eventName: 'episodeFinished',
        dataFields: { seriesId, episodeId, episodeNumber, storyTitle: seriesTitle },
      })
      moveOn(episode)
    },

    onFault(clip, fault, error) {
      const episode = find(clip)
      if (episode) trackClipFault(fault, error, { facts, episode, clip })
    },
  }

  return {
    events,
    /** Call when the viewer goes to another episode. */
    setSource(newSource: 'user-scroll' | 'episode-list') {
      source.current = newSource
      viewerPlace.choosePlace()
    },
  }
}
