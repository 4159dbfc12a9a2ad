import type { VideoPlayerStatus } from 'expo-video'

/** After `pause()`, the native player can still report that it has started, but only for this long. */
const PAUSE_DELAY_MS = 500

export interface PlayerState {
  /** While a clip is "opening", the player on iOS still contains the previous clip, and reports the status of that one. */
  phase: 'opening' | 'loading' | 'ready' | 'stalled'
  /** True after `play()`, even while the clip is still loading or the app is in the background. */
  isPlayWanted: boolean
  pausedAtMs: number
}

export type PlayerEvent =
  // Calls of the app.
  | 'load'
  | 'play'
  | 'pause'
  // Events of the native player.
  | 'opened'
  | VideoPlayerStatus
  | 'started'
  | 'stopped'
  | 'still stopped'
  | 'ended'
  // Events of the phone.
  | 'app left'
  | 'interrupted'

export type PlayerCommand =
  | 'play'
  | 'pause'
  /** Sends "still stopped" after a moment, unless there is another event before. */
  | 'watch'
  // Events for the app: see `VideoListeners`.
  | 'ready'
  | 'stall'
  | 'end'
  | 'system start'
  | 'system pause'

/** What the native player and the phone report at the moment of an event. */
export interface PlayerSituation {
  nowMs: number
  isPlaying: boolean
  isReadyToPlay: boolean
  isInBackground: boolean
  isInPictureInPicture: boolean
}

/** Returns the state of a player after an event, and the commands to execute. */
export function changePlayer(
  state: PlayerState,
  event: PlayerEvent,
  { nowMs, isPlaying, isReadyToPlay, isInBackground, isInPictureInPicture }: PlayerSituation,
): [state: PlayerState, ...commands: PlayerCommand[]] {
  const { phase, isPlayWanted } = state
  const isVisible = !isInBackground || isInPictureInPicture
  const hasData = phase === 'ready' || phase === 'stalled'
  const wanted = { ...state, isPlayWanted: true }
  const unwanted = { ...state, isPlayWanted: false }
  const paused = { ...unwanted, pausedAtMs: nowMs }
  switch (event) {
    case 'load':
      return [{ ...paused, phase: 'opening' }, 'pause']
    case 'play':
      return phase !== 'opening' && isVisible ? [wanted, 'play'] : [wanted]
    case 'pause':
      return [paused, 'pause']

    case 'opened':
      return [{ ...state, phase: 'loading' }]
    case 'readyToPlay': {
      if (phase === 'opening') return [state]
      const ready: PlayerState = { ...state, phase: 'ready' }
      // A phone call can pause a stalled clip without the event "stopped".
      const mayBePaused = phase === 'stalled' && isPlayWanted && !isInBackground
      return mayBePaused ? [ready, 'watch', 'ready'] : [ready, 'ready']
    }
    case 'loading':
      return hasData ? [{ ...state, phase: 'stalled' }, 'stall'] : [state]
    case 'idle':
    case 'error':
      return [state]

    case 'started':
      if (isPlayWanted) return [state]
      // The buttons of picture-in-picture control the native player directly.
      if (isInPictureInPicture) return [wanted, 'system start']
      if (!isPlaying) return [state]
      // When the viewer presses the play button of headphones or puts an earbud back in, Android starts the player that
      // played last, even if its page is hidden.
      return isVisible && nowMs - state.pausedAtMs >= PAUSE_DELAY_MS
        ? [wanted, 'system start']
        : [state, 'pause']
    case 'stopped':
      if (!isPlayWanted) return [state]
      if (isInPictureInPicture) return isReadyToPlay ? [unwanted, 'system pause'] : [state]
      // In the background, the system pauses all clips. They resume when the viewer returns.
      return phase === 'opening' || isInBackground ? [state] : [state, 'watch']
    case 'still stopped':
      // A player that isn't ready is only waiting for data, and resumes automatically.
      return isPlayWanted && !isPlaying && isReadyToPlay ? [unwanted, 'system pause'] : [state]
    case 'ended':
      // Before a new player has loaded a clip, Android also reports that playback has ended.
      if (!hasData) return [state]
      // After the end of a clip, the next `seek()` would resume it, so pause the player.
      return [paused, 'pause', 'end']

    case 'app left':
      // Android only pauses clips that are playing, so a clip that is still loading would start in the background.
      return isPlaying || isInPictureInPicture ? [state] : [state, 'pause']
    case 'interrupted':
      return [paused, 'pause', 'system pause']
  }
}
