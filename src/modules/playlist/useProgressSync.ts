import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { describeEpisode } from '@/analytics/describeEpisode'
import { trackInfo } from '@/analytics/trackInfo'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import type { Clip, PlaybackInfo } from '@/modules/reel'
import { expireOldProgress, isSamePoint, reactToProgress, updateSeriesProgress } from '@/modules/series'
import { stateChangedInOtherTab } from '@/state/slices'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { startAppListening, store } from '@/state/store'
import { createThrottle } from '@/state/throttle'
import { afterSystemPause } from './afterSystemPause'
import { changeWatch, isAfterLongPause, type WatchEvent, type WatchState } from './watchState'

interface ShownEpisode {
  episode: PlaylistEpisode
  clip: Clip
  positionReports: ReturnType<typeof createThrottle>
  /** Undefined until the viewer has seen the episode. */
  progressTimer?: ReturnType<typeof setTimeout>
}

type Moment = Pick<PlaybackInfo, 'positionMillis'> & { durationMillis?: number; isCompleted?: boolean }

const PROGRESS_DELAY_MS = 250
const POSITION_INTERVAL_MS = 5000
const JUST_OPENED_MS = 1000
/**
 * When the app leaves the foreground, the clip still plays for a moment. This moment isn't reported, because iOS may
 * delay the report until the app returns. It could then overwrite newer progress from another device.
 */
const BACKGROUND_TOLERANCE_MS = 1000

/** The player that last opened or reported each series. No entry if that was in another browser tab. */
const latestPlayers = new Map<number, object>()

interface ProgressSyncProps {
  series: PlayerSeries
  /** The player was opened by a link to a certain episode. */
  isLinked: boolean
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
export function useProgressSync({ series, isLinked, isRotating, getClip, reopen }: ProgressSyncProps) {
  const { seriesId, seriesSlug, branchId, branchName, metadataTestVariantId, metadataTestVariantName } =
    series
  /** The viewer who opened the player. If another account signs in, this progress must not be reported for it. */
  const [userId] = useState(() => store.getState().user.userId)
  const [openedAt] = useState(() => performance.now())
  const watch = useRef<WatchState>({
    isDone: false,
    isCovered: false,
    hasChosen: isLinked,
    stoppedAt: openedAt,
    reported: store.getState().seriesProgress[seriesId],
  })
  /** The episode that is reported, if any. */
  const shown = useRef<ShownEpisode>(undefined)
  useState(() => latestPlayers.set(seriesId, watch))

  /** Another player has opened or reported this series since this one did. */
  const hasNewerPlayer = () => latestPlayers.get(seriesId) !== watch

  function change(event: WatchEvent) {
    const now = performance.now()
    // The next report could overwrite newer progress from another device, so request that first.
    if (isAfterLongPause(watch.current, event, now)) expireOldProgress()
    watch.current = changeWatch(watch.current, event, now)
  }

  function report(
    eventType: 'series-progress' | 'episode-position',
    episode: PlaylistEpisode,
    { positionMillis, durationMillis, isCompleted = false }: Moment,
  ) {
    if (watch.current.isDone || store.getState().user.userId !== userId) return
    const position = Math.round(positionMillis)
    const point = { currentEpisodeId: episode.id, currentPosition: position, isCompleted }
    watch.current = { ...watch.current, reported: point }
    latestPlayers.set(seriesId, watch)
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
  function reportPosition(moment: PlaybackInfo | undefined = shown.current?.clip.get()) {
    const { reported } = watch.current
    if (!shown.current?.progressTimer || !moment) return
    // The viewer has paused here, and continued in the other player.
    if (hasNewerPlayer() && moment.isPaused) return
    const toleranceMs = AppState.currentState === 'active' ? 1 : BACKGROUND_TOLERANCE_MS
    const { episode } = shown.current
    const point = { currentEpisodeId: episode.id, currentPosition: Math.round(moment.positionMillis) }
    if (!isSamePoint(point, reported, toleranceMs)) report('episode-position', episode, moment)
  }

  function stopReporting() {
    clearTimeout(shown.current?.progressTimer)
    shown.current?.positionReports.drop()
    shown.current = undefined
  }

  /** Returns true if the player reopens. */
  function followStoredProgress({ isFromSecondPlayer = false } = {}) {
    const stored = store.getState().seriesProgress[seriesId]
    const clip = getClip()
    const { isDone, isCovered, hasChosen, reported } = watch.current
    if (!stored || !clip || (isDone && !isFromSecondPlayer)) return false
    // The player follows when the viewer returns to it. Until then, picture-in-picture must not close.
    if (isCovered || AppState.currentState === 'background') return false
    const reaction = reactToProgress(stored, {
      shown: { currentEpisodeId: clip.source.id, currentPosition: clip.get().positionMillis },
      reported,
      hasChosen,
      hasJustOpened: performance.now() - openedAt < JUST_OPENED_MS,
      isFromSecondPlayer,
    })
    if (reaction === 'report') {
      // A locked episode isn't reported, so the stored progress remains.
      watch.current = { ...watch.current, reported: shown.current ? undefined : stored }
      reportPosition()
    } else if (reaction !== 'ignore') {
      stopReporting()
    }
    if (reaction !== 'reopen') return false
    change('end')
    afterSystemPause(clip, reopen)
    return true
  }

  /** Call when the viewer returns to the player. */
  function resume() {
    if (watch.current.isCovered) return
    if (followStoredProgress({ isFromSecondPlayer: hasNewerPlayer() })) return
    latestPlayers.set(seriesId, watch)
    startReporting()
  }

  /** Starts to report the episode in view, as soon as the viewer sees it. */
  function startReporting() {
    if (!shown.current || shown.current.progressTimer) return
    const { episode, clip, positionReports } = shown.current
    // In the background, a clip only plays in picture-in-picture.
    const isVisible = AppState.currentState !== 'background' || clip.get().isPlaying
    if (watch.current.isCovered || !isVisible) return
    const { positionMillis } = clip.get()
    watch.current = { ...watch.current, reported: undefined }
    shown.current.progressTimer = setTimeout(
      () => latest.current.report('series-progress', episode, { positionMillis }),
      PROGRESS_DELAY_MS,
    )
    positionReports.call()
  }

  function uncover() {
    if (!watch.current.isCovered) return
    change('uncover')
    resume()
  }

  const latest = useValueAsRef({ report, reportPosition, change, uncover })
  useFocusEffect(
    useCallback(() => {
      latest.current.uncover()
      return () => latest.current.change('cover')
    }, [latest]),
  )
  const handleResponse = useEffectEvent(() => followStoredProgress())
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
  useEffect(
    () =>
      startAppListening({
        actionCreator: stateChangedInOtherTab,
        effect({ payload }, { getOriginalState }) {
          const before = getOriginalState().seriesProgress[seriesId]
          if (!isSamePoint(before, payload.seriesProgress[seriesId])) latestPlayers.delete(seriesId)
        },
      }),
    [seriesId],
  )
  useReturnToForeground(() => {
    change('return to app')
    resume()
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
      change('enter')
      const reportPositionLater = () => latest.current.reportPosition()
      shown.current = {
        episode,
        clip,
        positionReports: createThrottle(reportPositionLater, POSITION_INTERVAL_MS),
      }
      startReporting()
    },
    leave(last: PlaybackInfo) {
      reportPosition(last)
      stopReporting()
      change('leave')
    },
    handlePlaying(isPlaying: boolean) {
      if (!shown.current) return
      change(isPlaying ? 'play' : 'pause')
      // The viewer may have continued in another window, next to this one.
      if (isPlaying && hasNewerPlayer() && followStoredProgress({ isFromSecondPlayer: true })) return
      // An episode that opens in picture-in-picture is only seen now.
      if (isPlaying) startReporting()
      if (!isRotating) shown.current?.positionReports.call()
    },
    handleSeek() {
      change('choose')
      if (!isRotating) shown.current?.positionReports.call()
    },
    /** Call when the viewer opens another episode. */
    handleChoice: () => change('choose'),
    /** Reports the series as finished, and stops reporting: a later position would mark it as unfinished again. */
    finishSeries(episode: PlaylistEpisode) {
      report('episode-position', episode, { positionMillis: 0, isCompleted: true })
      change('end')
    },
  }
}

export type ProgressSync = ReturnType<typeof useProgressSync>
