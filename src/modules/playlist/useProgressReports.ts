import { useEffect, useEffectEvent, useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { type SeriesProgressReport, updateSeriesProgress } from '@/modules/series'
import { useUser } from '@/state/hooks'
import { store } from '@/state/store'
import type { PlaybackInfo } from './playback'
import type { PlaylistFacts } from './playlistFacts'

interface Place {
  positionMillis: number
  durationMillis?: number
  isCompleted?: boolean
}

/** Tells how far the viewer is: here, to the service and in the tracked events. */
export function useProgressReports({ seriesId, seriesSlug, seriesTitle, ...facts }: PlaylistFacts) {
  const { branchId, branchName, metadataTestVariantId, metadataTestVariantName } = facts
  const { userId } = useUser()
  const isFinished = useRef(false)
  const lastHeard = useRef<{ episode: PlaylistEpisode; info: PlaybackInfo }>(undefined)

  function report(eventType: SeriesProgressReport['eventType'], episode: PlaylistEpisode, place: Place) {
    const position = Math.round(place.positionMillis)
    const { isCompleted = false } = place
    trackInfo(eventType, {
      seriesId,
      seriesSlug,
      seriesTitle,
      episodeId: episode.id,
      episodeNumber: episode.number,
      episodeTitle: episode.title,
      cost: episode.cost,
      position,
      isCompleted,
      branchId,
      branchName,
      metadataTestVariantId,
      metadataTestVariantName,
    })
    updateSeriesProgress({
      eventType,
      seriesId,
      seriesSlug,
      currentEpisodeId: episode.id,
      currentEpisodeNumber: episode.number,
      currentPosition: position,
      currentDuration: place.durationMillis,
      branchId,
      branchName,
      isCompleted,
    })
  }

  const reportLastPosition = useEffectEvent(() => {
    if (!lastHeard.current || isFinished.current || store.getState().user.userId !== userId) return
    const { episode, info } = lastHeard.current
    if (episode.protectedStreamUrl) report('episode-position', episode, info)
  })
  useEffect(() => () => reportLastPosition(), [])

  return {
    onUpdateProgress(episode: PlaylistEpisode, positionMillis: number) {
      if (!isFinished.current) report('series-progress', episode, { positionMillis })
    },
    onUpdatePosition(episode: PlaylistEpisode, info: PlaybackInfo) {
      if (!isFinished.current) report('episode-position', episode, info)
    },
    onLivePositionUpdate(episode: PlaylistEpisode, info: PlaybackInfo) {
      lastHeard.current = { episode, info }
    },
    /** The last report of this series: what comes later would open it again. */
    finishSeries(episode: PlaylistEpisode) {
      isFinished.current = true
      report('episode-position', episode, { positionMillis: 0, isCompleted: true })
    },
  }
}
