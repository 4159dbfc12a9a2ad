import { useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { sendEvent } from '@/modules/crm'
import { useRatingPromptInPlayer } from '@/modules/rateUs'
import type { VideoPlayerHandle } from './playerEvents'
import type { PlaylistFacts } from './playlistFacts'
import { useNextSeries } from './useNextSeries'
import { useProgressReports } from './useProgressReports'

interface EpisodeEventsProps {
  facts: PlaylistFacts
  episodes: PlaylistEpisode[]
  /** Of the route: where the viewer came from. */
  source: string
  jumpTo: (page: number) => void
  getPlayerInView: () => VideoPlayerHandle | undefined
  onBack: () => void
}

/** What follows when episodes start, end or turn out to be locked. */
export function useEpisodeEvents({
  facts,
  episodes,
  source: initialSource,
  jumpTo,
  getPlayerInView,
  onBack,
}: EpisodeEventsProps) {
  const { seriesId, seriesSlug, seriesTitle, branchId, branchName, ...variant } = facts
  const reports = useProgressReports(facts)
  const offerNextSeries = useNextSeries(seriesId, onBack)
  const interruptForRating = useRatingPromptInPlayer(() => getPlayerInView()?.pause())
  const source = useRef(initialSource)
  const isCoverTestTracked = useRef(false)

  const describe = ({ id, number, cost }: PlaylistEpisode) => ({
    seriesId,
    seriesSlug,
    seriesTitle,
    episodeId: id,
    episodeNumber: number,
    cost,
    branchId,
    branchName,
  })

  return {
    ...reports,

    setSource(newSource: 'user-scroll' | 'episode-list' | 'playback-next-episode') {
      source.current = newSource
    },

    onEpisodeStartsPlaying({ id, number }: PlaylistEpisode) {
      if (interruptForRating()) return
      trackInfo('episode-start_playing', {
        seriesId,
        seriesSlug,
        episodeId: id,
        episodeNumber: number,
        branchId,
        branchName,
        source: source.current,
        ...variant,
      })
      if (number !== 1 || !variant.metadataTestVariantId || isCoverTestTracked.current) return
      isCoverTestTracked.current = true
      trackInfo('User entered AB test', { seriesId, testKey: `cover_ab_test_${seriesId}`, ...variant })
    },

    onFinish(episode: PlaylistEpisode) {
      const { id: episodeId, number: episodeNumber, title: episodeTitle } = episode
      trackInfo('episode-finished', { ...describe(episode), episodeTitle, ...variant })
      const storyTitle = seriesTitle
      void sendEvent({
        eventName: 'episodeFinished',
        dataFields: { seriesId, episodeId, episodeNumber, storyTitle },
      })

      const index = episodes.findIndex(({ id }) => id === episodeId)
      if (index < episodes.length - 1) {
        source.current = 'playback-next-episode'
        jumpTo(index + 1)
        return
      }
      trackInfo('series-finished', { seriesId, seriesSlug, seriesTitle, branchId, branchName })
      void sendEvent({ eventName: 'seriesFinished', dataFields: { seriesId, storyTitle } })
      reports.finishSeries(episode)
      void offerNextSeries()
    },

    onLockedEpisodeReached(episode: PlaylistEpisode) {
      trackInfo('locked_episode-reached', describe(episode))
    },
  }
}
