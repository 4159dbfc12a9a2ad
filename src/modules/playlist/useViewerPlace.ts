import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import type { Place } from '@/contract/records/progress'
import type { Clip, PlaybackInfo } from '@/modules/reel'
import { followPlace, isSamePlace, recheckProgress, updateSeriesProgress } from '@/modules/series'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { startAppListening, store } from '@/state/store'
import { createThrottle } from '@/state/throttle'
import { describeEpisode } from './playlistFacts'

interface ShownEpisode {
  episode: PlaylistEpisode
  clip: Clip
  positionReports: ReturnType<typeof createThrottle>
  progressTimer: ReturnType<typeof setTimeout>
  pausedAt: number
}

type Moment = Pick<PlaybackInfo, 'positionMillis'> & { durationMillis?: number; isCompleted?: boolean }

const PROGRESS_DELAY_MS = 250
const POSITION_INTERVAL_MS = 5000
/** Long enough to watch on another device. */
const LONG_PAUSE_MS = 15_000
const JUST_OPENED_MS = 1000
/**
 * A clip pauses a moment after the app has left the foreground. iOS may delay the report of that until the app returns,
 * when it would overwrite progress from another device.
 */
const BACKGROUND_TOLERANCE_MS = 1000

interface ViewerPlaceProps {
  facts: PlayerSeries
  /** A link has chosen where the viewer starts. */
  isLinked: boolean
  /** Between portrait and landscape. */
  isTurning: boolean
  getClip: () => Clip | undefined
  /** Opens the player again, at the stored place. */
  reopen: (isPaused: boolean) => void
}

/** The player's part of `series/place`: reports where the viewer is, and moves on if they have watched elsewhere. */
export function useViewerPlace({ facts, isLinked, isTurning, getClip, reopen }: ViewerPlaceProps) {
  const { seriesId, seriesSlug, branchId, branchName, metadataTestVariantId, metadataTestVariantName } = facts
  /** If another account signs in, this progress must not be reported as theirs. */
  const [userId] = useState(() => store.getState().user.userId)
  const [openedAt] = useState(() => performance.now())
  const hasChosenPlace = useRef(isLinked)
  /** The stored place at first, because a locked episode is never reported. */
  const reported = useRef<Place | undefined>(store.getState().seriesProgress[seriesId])
  const shown = useRef<ShownEpisode>(undefined)
  const isFinished = useRef(false)

  function report(
    eventType: 'series-progress' | 'episode-position',
    episode: PlaylistEpisode,
    { positionMillis, durationMillis, isCompleted = false }: Moment,
  ) {
    if (isFinished.current || store.getState().user.userId !== userId) return
    const position = Math.round(positionMillis)
    reported.current = { currentEpisodeId: episode.id, currentPosition: position, isCompleted }
    trackInfo(eventType, {
      ...describeEpisode(facts, episode),
      episodeTitle: episode.title,
      position,
      isCompleted,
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
      // Rounded like the position, which would otherwise stay just short of the end.
      currentDuration: durationMillis && Math.round(durationMillis),
      branchId,
      branchName,
      isCompleted,
    })
  }

  /** Does nothing if the viewer is still at the reported place. */
  function reportPosition(moment: Moment | undefined = shown.current?.clip.get()) {
    if (!shown.current || !moment) return
    const toleranceMs = AppState.currentState === 'active' ? 1 : BACKGROUND_TOLERANCE_MS
    const { episode } = shown.current
    const place = { currentEpisodeId: episode.id, currentPosition: Math.round(moment.positionMillis) }
    if (!isSamePlace(place, reported.current, toleranceMs)) report('episode-position', episode, moment)
  }

  function stopReporting() {
    clearTimeout(shown.current?.progressTimer)
    shown.current?.positionReports.drop()
    shown.current = undefined
  }

  function followStoredPlace() {
    const stored = store.getState().seriesProgress[seriesId]
    const clip = getClip()
    if (!stored || !clip) return
    const { positionMillis, isPaused } = clip.get()
    const step = followPlace(stored, {
      shown: { currentEpisodeId: clip.source.id, currentPosition: positionMillis },
      reported: reported.current,
      hasChosenPlace: hasChosenPlace.current,
      hasJustOpened: performance.now() - openedAt < JUST_OPENED_MS,
    })
    if (step === 'report') {
      reported.current = undefined
      reportPosition()
    }
    if (step === 'stopReporting' || step === 'reopen') stopReporting()
    if (step === 'reopen') reopen(isPaused)
  }

  const latest = useValueAsRef({ report, reportPosition })
  const handleResponse = useEffectEvent(followStoredPlace)
  // A layout effect, because the response may arrive right after the first report.
  useLayoutEffect(
    () =>
      startAppListening({
        actionCreator: replaceLocalSeriesProgress,
        effect(_, { getOriginalState }) {
          if (getOriginalState().session.progressStatus !== 'current') handleResponse()
        },
      }),
    [],
  )
  useReturnToForeground(() => {
    hasChosenPlace.current = false
    // Another browser tab may have stored a new place.
    followStoredPlace()
  })
  useEffect(() => {
    // The app may be closed while it is in the background.
    const leaving = AppState.addEventListener('change', (appState) => {
      if (appState === 'background') latest.current.reportPosition()
    })
    return () => leaving.remove()
  }, [latest])

  // Turning the phone may pause and resume the clip, which isn't reported.
  useEffect(() => {
    if (!isTurning) return
    shown.current?.positionReports.drop()
    return () => shown.current?.positionReports.call()
  }, [isTurning])

  return {
    enter(episode: PlaylistEpisode, clip: Clip) {
      const { positionMillis } = clip.get()
      reported.current = undefined
      shown.current = {
        episode,
        clip,
        positionReports: createThrottle(() => latest.current.reportPosition(), POSITION_INTERVAL_MS),
        progressTimer: setTimeout(
          () => latest.current.report('series-progress', episode, { positionMillis }),
          PROGRESS_DELAY_MS,
        ),
        pausedAt: Number.POSITIVE_INFINITY,
      }
      shown.current.positionReports.call()
    },
    leave(last: PlaybackInfo) {
      reportPosition(last)
      stopReporting()
    },
    handlePlaying(isPlaying: boolean) {
      if (!shown.current) return
      if (isPlaying && performance.now() - shown.current.pausedAt > LONG_PAUSE_MS) {
        hasChosenPlace.current = false
        recheckProgress()
      }
      shown.current.pausedAt = isPlaying ? Number.POSITIVE_INFINITY : performance.now()
      if (!isTurning) shown.current.positionReports.call()
    },
    handleSeek() {
      hasChosenPlace.current = true
      if (!isTurning) shown.current?.positionReports.call()
    },
    /** The viewer has gone to another episode by themselves. */
    choosePlace() {
      hasChosenPlace.current = true
    },
    /** Sends the last report: a later one would mark the series as unfinished again. */
    finishSeries(episode: PlaylistEpisode) {
      report('episode-position', episode, { positionMillis: 0, isCompleted: true })
      isFinished.current = true
    },
  }
}

export type ViewerPlace = ReturnType<typeof useViewerPlace>
