import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import type { ResumePoint } from '@/contract/records/progress'
import type { Clip, PlaybackInfo } from '@/modules/reel'
import { expireOldProgress, isSamePoint, reactToProgress, updateSeriesProgress } from '@/modules/series'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { startAppListening, store } from '@/state/store'
import { createThrottle } from '@/state/throttle'
import { afterSystemPause } from './afterSystemPause'

interface ShownEpisode {
  episode: PlaylistEpisode
  clip: Clip
  positionReports: ReturnType<typeof createThrottle>
  progressTimer: ReturnType<typeof setTimeout>
}

type Moment = Pick<PlaybackInfo, 'positionMillis'> & { durationMillis?: number; isCompleted?: boolean }

const PROGRESS_DELAY_MS = 250
const POSITION_INTERVAL_MS = 5000
/** After a pause of this length, the viewer may have watched on another device. */
const LONG_PAUSE_MS = 15_000
const JUST_OPENED_MS = 1000
/**
 * When the app leaves the foreground, the clip still plays for a moment. This moment isn't reported, because iOS may
 * delay the report until the app returns. It could then overwrite newer progress from another device.
 */
const BACKGROUND_TOLERANCE_MS = 1000

interface ProgressSyncProps {
  series: PlayerSeries
  /** The player was opened by a link to a certain episode. */
  isLinked: boolean
  isOpenedPaused: boolean
  /** The screen is rotating between portrait and landscape. */
  isRotating: boolean
  getClip: () => Clip | undefined
  /** Opens the player again, at the stored progress. */
  reopen: (isPaused: boolean) => void
}

/**
 * Reports the viewer's progress, and reopens the player if the viewer has continued on another device.
 * `series/progress/resumePoint` decides when that happens.
 */
export function useProgressSync({
  series,
  isLinked,
  isOpenedPaused,
  isRotating,
  getClip,
  reopen,
}: ProgressSyncProps) {
  const { seriesId, seriesSlug, branchId, branchName, metadataTestVariantId, metadataTestVariantName } =
    series
  /** The viewer who opened the player. If another account signs in, this progress must not be reported for it. */
  const [userId] = useState(() => store.getState().user.userId)
  const [openedAt] = useState(() => performance.now())
  const hasChosen = useRef(isLinked)
  /** The last point that was reported to the service. Until the first report, this is the stored progress. */
  const reported = useRef<ResumePoint | undefined>(store.getState().seriesProgress[seriesId])
  const shown = useRef<ShownEpisode>(undefined)
  /** The time when the clip was paused. Undefined while it plays. */
  const idleSince = useRef(isOpenedPaused ? openedAt : undefined)
  /** The time when the viewer left the previous episode. If the next one is locked, it may start hours later. */
  const leftAt = useRef(openedAt)
  /** The series has ended, or the player is about to reopen: nothing more is reported. */
  const isFinished = useRef(false)
  /** Another screen is in front of the player. It may lead to a second player of this series. */
  const isCovered = useRef(false)

  function report(
    eventType: 'series-progress' | 'episode-position',
    episode: PlaylistEpisode,
    { positionMillis, durationMillis, isCompleted = false }: Moment,
  ) {
    if (isFinished.current || store.getState().user.userId !== userId) return
    const position = Math.round(positionMillis)
    const point = { currentEpisodeId: episode.id, currentPosition: position, isCompleted }
    reported.current = point
    trackInfo(eventType, {
      ...describeEpisode(series, episode),
      cost: episode.cost,
      episodeTitle: episode.title,
      position,
      isCompleted,
      metadataTestVariantId,
      metadataTestVariantName,
    })
    updateSeriesProgress({
      ...point,
      eventType,
      seriesId,
      seriesSlug,
      branchId,
      branchName,
      currentEpisodeNumber: episode.number,
      // Rounded like the position, so that both are equal at the end of the episode.
      currentDuration: durationMillis && Math.round(durationMillis),
    })
  }

  /** Reports the current position, unless it has already been reported. */
  function reportPosition(moment: Moment | undefined = shown.current?.clip.get()) {
    if (!shown.current || !moment || isCovered.current) return
    const toleranceMs = AppState.currentState === 'active' ? 1 : BACKGROUND_TOLERANCE_MS
    const { episode } = shown.current
    const point = { currentEpisodeId: episode.id, currentPosition: Math.round(moment.positionMillis) }
    if (!isSamePoint(point, reported.current, toleranceMs)) report('episode-position', episode, moment)
  }

  /**
   * Call before the first report after a pause. If the pause was long, this requests the latest progress first, because
   * the report could overwrite newer progress from another device.
   */
  function endPause(since = performance.now()) {
    if (performance.now() - since <= LONG_PAUSE_MS) return
    hasChosen.current = false
    expireOldProgress()
  }

  function choose() {
    hasChosen.current = true
    leftAt.current = performance.now()
    if (idleSince.current !== undefined) idleSince.current = performance.now()
  }

  function stopReporting() {
    clearTimeout(shown.current?.progressTimer)
    shown.current?.positionReports.drop()
    shown.current = undefined
  }

  function followStoredProgress({ wasCovered = false } = {}) {
    const stored = store.getState().seriesProgress[seriesId]
    const clip = getClip()
    if (!stored || !clip || isCovered.current || (isFinished.current && !wasCovered)) return
    const { positionMillis } = clip.get()
    const reaction = reactToProgress(stored, {
      shown: { currentEpisodeId: clip.source.id, currentPosition: positionMillis },
      reported: reported.current,
      hasChosen: hasChosen.current && !wasCovered,
      hasJustOpened: performance.now() - openedAt < JUST_OPENED_MS,
      wasCovered,
    })
    if (reaction === 'report') {
      reported.current = undefined
      reportPosition()
    }
    if (reaction === 'stop reporting' || reaction === 'reopen') stopReporting()
    if (reaction === 'reopen') {
      isFinished.current = true
      afterSystemPause(clip, reopen)
    }
  }

  function cover() {
    reportPosition()
    isCovered.current = true
  }

  function uncover() {
    if (!isCovered.current) return
    isCovered.current = false
    followStoredProgress({ wasCovered: true })
  }

  const latest = useValueAsRef({ report, reportPosition, cover, uncover })
  useFocusEffect(
    useCallback(() => {
      latest.current.uncover()
      return () => latest.current.cover()
    }, [latest]),
  )
  const handleResponse = useEffectEvent(followStoredProgress)
  // A layout effect, because newer progress may arrive before an ordinary effect would start to listen.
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
    hasChosen.current = false
    // Another browser tab may have stored new progress.
    followStoredProgress()
  })
  useEffect(() => {
    // Report the position now, because the system may close the app while it is in the background.
    const subscription = AppState.addEventListener('change', (appState) => {
      if (appState === 'background') latest.current.reportPosition()
    })
    return () => subscription.remove()
  }, [latest])

  // Rotating the phone can pause and resume the clip. Don't report that as the viewer's action.
  useEffect(() => {
    if (!isRotating) return
    shown.current?.positionReports.drop()
    return () => shown.current?.positionReports.call()
  }, [isRotating])

  return {
    enter(episode: PlaylistEpisode, clip: Clip) {
      endPause(leftAt.current)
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
      }
      shown.current.positionReports.call()
    },
    leave(last: PlaybackInfo) {
      reportPosition(last)
      stopReporting()
      leftAt.current = idleSince.current ?? performance.now()
      idleSince.current = undefined
    },
    handlePlaying(isPlaying: boolean) {
      if (!shown.current) return
      if (isPlaying) endPause(idleSince.current)
      idleSince.current = isPlaying ? undefined : performance.now()
      if (!isRotating) shown.current.positionReports.call()
    },
    handleSeek() {
      choose()
      if (!isRotating) shown.current?.positionReports.call()
    },
    /** Call when the viewer opens another episode. */
    handleChoice: choose,
    /** Reports the series as finished, and stops reporting: a later position would mark it as unfinished again. */
    finishSeries(episode: PlaylistEpisode) {
      report('episode-position', episode, { positionMillis: 0, isCompleted: true })
      isFinished.current = true
    },
  }
}

export type ProgressSync = ReturnType<typeof useProgressSync>
