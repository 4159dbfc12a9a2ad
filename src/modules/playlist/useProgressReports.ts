import { useEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlaylistEpisode, PlaylistFacts } from '@/contract/records/playlist'
import type { Place } from '@/contract/records/progress'
import type { PlaybackInfo } from '@/modules/reel'
import { isSamePlace, type SeriesProgressReport, updateSeriesProgress } from '@/modules/series'
import { store } from '@/state/store'
import { createThrottle } from '@/state/throttle'

type Moment = Pick<PlaybackInfo, 'positionMillis'> & { durationMillis?: number; isCompleted?: boolean }

const PROGRESS_DELAY = 250
const POSITION_INTERVAL = 5000

/** Tells how far the viewer is: here, to the service and in the tracked events. */
export function useProgressReports(
  { seriesId, seriesSlug, seriesTitle, ...facts }: PlaylistFacts,
  isTurning: boolean,
) {
  const { branchId, branchName, metadataTestVariantId, metadataTestVariantName } = facts
  /** What one has watched isn't told as another's. */
  const [userId] = useState(() => store.getState().user.userId)
  /** While an episode is in view. */
  const watched = useRef<{ reportOnce: () => void; positions: ReturnType<typeof createThrottle> }>(undefined)
  const isFinished = useRef(false)
  /** At first where the viewer was: a locked episode reports nothing. */
  const lastPlace = useRef<Place | undefined>(store.getState().seriesProgress[seriesId])
  const progressTimer = useRef<ReturnType<typeof setTimeout>>(undefined)

  function report(eventType: SeriesProgressReport['eventType'], episode: PlaylistEpisode, place: Moment) {
    if (isFinished.current || store.getState().user.userId !== userId) return
    const position = Math.round(place.positionMillis)
    const { isCompleted = false } = place
    lastPlace.current = { currentEpisodeId: episode.id, currentPosition: position, isCompleted }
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
      // As the position, which else would be short of the end by a part of a millisecond.
      currentDuration: place.durationMillis && Math.round(place.durationMillis),
      branchId,
      branchName,
      isCompleted,
    })
  }

  /** Whoever leaves may have been reported just before, when the clip stopped. */
  function reportOnce(episode: PlaylistEpisode, place: Moment) {
    const { currentEpisodeId, currentPosition } = lastPlace.current ?? {}
    if (currentEpisodeId !== episode.id || currentPosition !== Math.round(place.positionMillis))
      report('episode-position', episode, place)
  }

  const isLast = (place: Place) => isSamePlace(place, lastPlace.current)

  /**
   * Held back, a report may go out long after its cause: an iPhone lets it go before it says that the app is back.
   * Without news it would overwrite where the viewer has been meanwhile.
   */
  function reportNews(episode: PlaylistEpisode, place: Moment) {
    if (!isLast({ currentEpisodeId: episode.id, currentPosition: place.positionMillis }))
      report('episode-position', episode, place)
  }

  function forget() {
    clearTimeout(progressTimer.current)
    watched.current?.positions.drop()
    watched.current = undefined
  }

  const latest = useValueAsRef({ report, reportOnce, reportNews })
  useEffect(() => {
    // Whoever leaves the app may not come back to this run.
    const leaving = AppState.addEventListener('change', (appState) => {
      if (appState === 'background') watched.current?.reportOnce()
    })
    return () => leaving.remove()
  }, [])

  // A turn may stop and start the clip, which is nobody's wish.
  useEffect(() => {
    if (!isTurning) return
    watched.current?.positions.drop()
    return () => watched.current?.positions.call()
  }, [isTurning])

  return {
    reportArrival(episode: PlaylistEpisode, getPlace: () => Moment) {
      const { positionMillis } = getPlace()
      // The position is read when the report goes out, which may be seconds after its cause.
      const positions = createThrottle(
        () => latest.current.reportNews(episode, getPlace()),
        POSITION_INTERVAL,
      )
      lastPlace.current = undefined
      positions.call()
      watched.current = { positions, reportOnce: () => latest.current.reportOnce(episode, getPlace()) }
      progressTimer.current = setTimeout(
        () => latest.current.report('series-progress', episode, { positionMillis }),
        PROGRESS_DELAY,
      )
    },
    /** It has started or stopped. */
    reportChange() {
      if (!isTurning) watched.current?.positions.call()
    },
    reportLeaving(episode: PlaylistEpisode, place: Moment) {
      if (!watched.current) return
      forget()
      reportOnce(episode, place)
    },
    isLast,
    /** Once more: something else has just been held to be the viewer's place. */
    reportAgain() {
      lastPlace.current = undefined
      watched.current?.reportOnce()
    },
    /** What is in view was never the viewer's place. */
    forget,
    /** The last report of this series: what comes later would open it again. */
    finishSeries(episode: PlaylistEpisode) {
      report('episode-position', episode, { positionMillis: 0, isCompleted: true })
      isFinished.current = true
    },
  }
}
