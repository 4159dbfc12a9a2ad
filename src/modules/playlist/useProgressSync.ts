import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useLayoutEffect, useState } from 'react'
import { AppState, type AppStateStatus } from 'react-native'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import type { Clip, PlaybackInfo } from '@/modules/reel'
import { expireOldProgress, hasPassed, isSamePoint } from '@/modules/series'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { type RootState, startAppListening, store } from '@/state/store'
import { createEpisodeReporter, type ProgressReport, reportProgress } from './episodeReporter'

const JUST_OPENED_MS = 1000
/** After a pause of this length, the viewer may have watched on another device. */
const LONG_PAUSE_MS = 15_000
/** A viewer who waits for a clip to load hasn't left the player, unless this takes even longer. */
const LONG_WAIT_MS = 60_000

const isInFront = (clip: Clip) => !clip.get().isCovered && AppState.currentState !== 'background'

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
 * Reports the viewer's progress, as long as the stored progress is still as this player has left it. Otherwise the
 * viewer has continued elsewhere: on another device, in another browser tab, or in a second player in front of this one.
 * This player then reports nothing, and reopens at the stored progress as soon as the viewer returns to it.
 */
function createProgressSync(props: { readonly current: ProgressSyncProps }) {
  /** The viewer who opened the player. If another account signs in, this progress must not be reported for it. */
  const { userId } = store.getState().user
  const openedAt = performance.now()
  const readStored = (state = store.getState()) => state.seriesProgress[props.current.series.seriesId]
  /** The stored progress as this player has left it. */
  let ownProgress = readStored()
  /** From this time on, a pause counts as long. Postponed when the viewer watches here or chooses where to watch. */
  let longPauseAt = openedAt + LONG_PAUSE_MS
  /** The viewer has chosen where to watch (by link, swipe, episode list or slider), and hasn't been away since. */
  let hasChosen = props.current.isLinked
  let isFinished = false
  /** Undefined until the viewer sees an episode that isn't locked. */
  let reporter: ReturnType<typeof createEpisodeReporter> | undefined

  function hasContinuedElsewhere(state?: RootState) {
    const stored = readStored(state)
    return stored !== undefined && !isSamePoint(stored, ownProgress)
  }

  function notePresence() {
    const { status, isPaused } = props.current.getClip()?.get() ?? {}
    const isWaiting = !isPaused && (status === 'loading' || status === 'stalled')
    longPauseAt = performance.now() + (isWaiting ? LONG_WAIT_MS : LONG_PAUSE_MS)
  }

  /** From now on, what the viewer does in this player replaces the stored progress. */
  function takeOver() {
    ownProgress = readStored()
    notePresence()
  }

  /** Reopens the player if the viewer has continued elsewhere. Does nothing while they can't see it. */
  function follow() {
    const clip = props.current.getClip()
    if (!clip || !isInFront(clip) || !hasContinuedElsewhere()) return
    const hasJustOpened = performance.now() - openedAt < JUST_OPENED_MS
    // If they have finished the series elsewhere, this episode plays to its end, unless the player has just opened.
    if (!readStored()?.isCompleted || hasJustOpened) props.current.reopen(clip.get().isPaused)
  }

  function report(episode: PlaylistEpisode, progress: ProgressReport) {
    const isSameViewer = store.getState().user.userId === userId
    if (isFinished || !isSameViewer || hasContinuedElsewhere()) return
    reportProgress(props.current.series, episode, progress)
    takeOver()
  }

  /** Call when the viewer resumes or seeks in a paused clip, before this is reported. */
  function endPause() {
    if (performance.now() < longPauseAt) return
    // The next report could overwrite newer progress from another device, so request that first.
    expireOldProgress()
    hasChosen = false
  }

  function startReporting(episode: PlaylistEpisode, clip: Clip) {
    endPause()
    if (reporter) return
    takeOver()
    reporter = createEpisodeReporter(clip, (progress) => report(episode, progress))
  }

  /** The response was so late that the viewer is already past the point where they stopped on another device. */
  function hasPassedStored(before: RootState) {
    const clip = props.current.getClip()
    if (!clip || !hasContinuedElsewhere()) return false
    const shown = { currentEpisodeId: clip.source.id, currentPosition: clip.get().positionMillis }
    return hasPassed(shown, { before: readStored(before), stored: readStored() })
  }

  /** The viewer has watched this episode on another device, but it is still locked in this player's list of episodes. */
  function isUnlockedElsewhere() {
    const source = props.current.getClip()?.source
    const { currentEpisodeId, currentPosition = 0 } = readStored() ?? {}
    // At position 0, the viewer may only have started a countdown for the locked episode.
    return source?.uri === '' && source.id === currentEpisodeId && currentPosition > 0
  }

  return {
    follow,
    reportPosition: () => reporter?.reportPosition(),
    handleAppState(appState: AppStateStatus) {
      if (appState === 'active') follow()
      if (appState !== 'background') return
      hasChosen = false
      // Report the position now, because the system may close the app while it is in the background.
      reporter?.reportPosition()
    },
    /** Call when a response has replaced the stored progress. `before` is the state until then. */
    handleResponse(before: RootState) {
      const hadContinuedElsewhere = hasContinuedElsewhere(before)
      if (before.session.progressStatus === 'current') {
        // While the viewer watches here, only somebody else with the same account can watch elsewhere.
        if (props.current.getClip()?.get().isPlaying && !hadContinuedElsewhere) takeOver()
        return
      }
      const isStaying = hasPassedStored(before) || (hasChosen && !isUnlockedElsewhere())
      // If the viewer has continued in a second player, that counts, not what they did here earlier.
      if (hadContinuedElsewhere || !isStaying) return follow()
      takeOver()
      // The response may have replaced the stored position.
      reporter?.repeatPosition()
    },
    enter(episode: PlaylistEpisode, clip: Clip) {
      if (isInFront(clip)) startReporting(episode, clip)
    },
    leave(lastInfo: PlaybackInfo) {
      reporter?.leave(lastInfo)
      reporter = undefined
    },
    /** Call when the clip has started or stopped playing. */
    handlePlaying(episode: PlaylistEpisode, clip: Clip) {
      if (!clip.get().isPlaying) notePresence()
      else if (hasContinuedElsewhere()) follow()
      // An episode that was unlocked behind another screen, or opens in picture-in-picture, is only seen now.
      else startReporting(episode, clip)
      // Rotating the phone can pause and resume the clip. Don't report that as the viewer's action.
      if (!props.current.isRotating) reporter?.reportPositionSoon()
    },
    handleSeek(clip: Clip) {
      hasChosen = true
      // A viewer who rewinds before they resume after a long pause hasn't chosen to stay at this episode.
      if (!clip.get().isPlaying) endPause()
      takeOver()
      reporter?.reportPositionSoon()
    },
    /** Call when the viewer opens another episode. */
    handleChoice() {
      hasChosen = true
      takeOver()
    },
    /** Reports the series as finished, and stops reporting: a later position would mark it as unfinished again. */
    finishSeries(episode: PlaylistEpisode) {
      report(episode, { eventType: 'episode-position', positionMillis: 0, isCompleted: true })
      isFinished = true
    },
  }
}

export type ProgressSync = ReturnType<typeof createProgressSync>

/** Connects `createProgressSync` to an open player. */
export function useProgressSync(props: ProgressSyncProps) {
  const latestProps = useValueAsRef(props)
  const [sync] = useState(() => createProgressSync(latestProps))
  useFocusEffect(
    useCallback(() => {
      sync.follow()
      return sync.reportPosition
    }, [sync]),
  )
  useEffect(() => {
    const subscription = AppState.addEventListener('change', sync.handleAppState)
    return () => subscription.remove()
  }, [sync])
  // A layout effect, because newer progress may arrive before an ordinary effect would start to listen.
  useLayoutEffect(
    () =>
      startAppListening({
        actionCreator: replaceLocalSeriesProgress,
        effect: (_, { getOriginalState }) => sync.handleResponse(getOriginalState()),
      }),
    [sync],
  )
  return sync
}
