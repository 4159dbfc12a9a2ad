/** How much of a clip's page can be seen. Exactly one page is "visible" or "leaving", and only its clip plays. */
export type Visibility =
  | 'hidden'
  /** The page already fills most of the view, but the viewer is still swiping. */
  | 'arriving'
  | 'visible'
  /** The viewer is swiping, and may still return to the page. */
  | 'leaving'

export type ClipStatus = 'none' | 'loading' | 'ready' | 'stalled' | 'ended' | 'failing'

export interface ClipSource {
  id: number
  /** An empty string if the viewer hasn't unlocked the clip yet. */
  uri: string
  /** The position where the clip starts if it is the first one that the reel shows. Other clips start at 0. */
  positionMillis: number
  posterUrl: string
  /** `uri` is the landscape version of the clip. Switching between the versions keeps the position. */
  isWide?: boolean
}

/** The part of a clip's state that screens read. */
export interface PlaybackInfo {
  visibility: Visibility
  status: ClipStatus
  /** Paused by the viewer, or because another screen has opened. Playback doesn't resume automatically. */
  isPaused: boolean
  /** Another screen is shown on top of the clip's screen. */
  isCovered: boolean
  /** The first frame has been drawn. */
  hasFrame: boolean
  isPlaying: boolean
  /** Browsers mute clips until the viewer's first tap. */
  isMuted: boolean
  positionMillis: number
  /** 0 until the clip has loaded. */
  durationMillis: number
}

export interface ClipState extends PlaybackInfo {
  source: ClipSource
  /** A modal is shown on top of the app. The clip resumes when the modal closes. */
  isUnderModal: boolean
  /** The app is in the background, or shows the clip in picture-in-picture. */
  isAppAway: boolean
  /** The player restarts the clip at its end, so the clip never counts as ended. */
  isLooping: boolean
  /** The clip has played since its page became visible. */
  hasStarted: boolean
  /** Several seconds are buffered, so other clips may load now. */
  isBufferedAhead: boolean
  /** The number of stream errors since the clip last played. */
  failures: number
  isRetryScheduled: boolean
}

export type TimerEvent = 'retry due' | 'loading timeout'

export type ClipEvent =
  // Events that the reel sends.
  | { type: 'visibility'; visibility: Visibility }
  | { type: 'cover'; isCovered: boolean }
  | { type: 'modal'; isUnderModal: boolean }
  | { type: 'source'; source: ClipSource; positionMillis: number }
  | { type: 'load' | 'retry' }
  // Events that the viewer or a screen sends. "press" is a tap on the clip.
  | { type: 'play' | 'pause' }
  | { type: 'toggle' | 'press'; isPlaying: boolean }
  | { type: 'seek'; positionMillis: number }
  // Events that the player sends.
  | { type: 'ready' | 'end'; durationMillis: number }
  | { type: 'stall' | 'frame' }
  | { type: 'playing' | 'system toggle'; isPlaying: boolean }
  | { type: 'time'; positionMillis: number; durationMillis: number; isBufferedAhead: boolean }
  | { type: 'mute'; isMuted: boolean }
  | { type: 'away'; isAway: boolean }
  | { type: 'error'; message: string }
  | { type: TimerEvent }

export type ClipCommand =
  // Commands for the player.
  | { type: 'load'; positionMillis: number; isAutoplay: boolean }
  | { type: 'play'; isReplay: boolean }
  | { type: 'seek'; positionMillis: number }
  | { type: 'pause' | 'enter view' | 'leave view' }
  // Commands that start or stop a timer, which sends its event when the time is up.
  | { type: 'schedule'; event: TimerEvent; delayMs: number }
  | { type: 'cancel'; event: TimerEvent }
  // Callbacks of the screen, described in `ReelEvents`.
  | { type: 'onEnter' | 'onStart' | 'onPlaying' | 'onSeek' | 'onEnd' }
  | { type: 'onLeave'; last: PlaybackInfo }
  | { type: 'onFault'; fault: 'lost stream' | 'negative position'; error: unknown }
