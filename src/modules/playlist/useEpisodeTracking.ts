import { useRef, useState } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { performanceLogging } from '@/analytics/performanceLogging'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { sendEvent } from '@/modules/crm'
import type { Clip } from '@/modules/reel'

/** Returns functions that send the analytics and CRM events about the episodes that the viewer watches. */
export function useEpisodeTracking(series: PlayerSeries, initialSource: string) {
  const { seriesId, seriesSlug, seriesTitle, branchId, branchName } = series
  const { metadataTestVariantId, metadataTestVariantName } = series
  const variant = { metadataTestVariantId, metadataTestVariantName }
  const source = useRef(initialSource)
  const isCoverTestTracked = useRef(false)
  const [loadTimer] = useState(createLoadTimer)

  return {
    /** Sets how the viewer reaches the next episode. Seeking in a movie doesn't change it. */
    setSource(newSource: 'user-scroll' | 'episode-list' | 'playback-next-episode') {
      source.current = newSource
    },
    trackEnter: loadTimer.start,
    trackStart(episode: PlaylistEpisode) {
      const { seriesTitle: _, ...payload } = describeEpisode(series, episode)
      trackInfo('episode-start_playing', { ...payload, source: source.current, ...variant })
      if (episode.number !== 1 || !metadataTestVariantId || isCoverTestTracked.current) return
      isCoverTestTracked.current = true
      trackInfo('User entered AB test', { seriesId, testKey: `cover_ab_test_${seriesId}`, ...variant })
    },
    trackPlaying({ number: episodeNumber }: PlaylistEpisode, clip: Clip) {
      const loadTime = loadTimer.stop(clip)
      if (loadTime === undefined) return
      performanceLogging.logEpisodeLoadTime({ loadTime, metadata: { seriesSlug, seriesId, episodeNumber } })
    },
    trackEnd(episode: PlaylistEpisode) {
      const { id: episodeId, number: episodeNumber, title: episodeTitle, cost } = episode
      trackInfo('episode-finished', { ...describeEpisode(series, episode), cost, episodeTitle, ...variant })
      void sendEvent({
        eventName: 'episodeFinished',
        dataFields: { seriesId, episodeId, episodeNumber, storyTitle: seriesTitle },
      })
    },
    trackSeriesEnd() {
      trackInfo('series-finished', { seriesId, seriesSlug, seriesTitle, branchId, branchName })
      void sendEvent({ eventName: 'seriesFinished', dataFields: { seriesId, storyTitle: seriesTitle } })
    },
  }
}

/** Measures the time from when a clip comes into view until it plays. */
function createLoadTimer() {
  const loadedClips = new WeakSet<Clip>()
  let enteredAt: number | undefined
  return {
    start(clip: Clip) {
      enteredAt = loadedClips.has(clip) ? undefined : performance.now()
    },
    /** Returns undefined if the clip has already played before. */
    stop(clip: Clip) {
      if (enteredAt === undefined) return undefined
      const loadTime = performance.now() - enteredAt
      enteredAt = undefined
      loadedClips.add(clip)
      return loadTime
    },
  }
}
