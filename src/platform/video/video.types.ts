import type { StyleProp, ViewStyle } from 'react-native'

/** All times are in ms. */
export interface VideoListeners {
  /** Enough is loaded to play; told again after each standstill. */
  ready: () => void
  /** Nothing is left to play for the time being. */
  stall: () => void
  /** The first picture can be seen; told once for each load. */
  frame: () => void
  playing: (isPlaying: boolean) => void
  /** About four times a second, from the clip in view alone. */
  time: (positionMillis: number) => void
  /** Paused or played, but not by the app: for a call, by the buttons of the system or of headphones, without these. */
  systemToggle: (isPlaying: boolean) => void
  end: () => void
  /** A browser plays no sound before the first tap. */
  mute: (isMuted: boolean) => void
  error: (message: string) => void
  /** The viewer has left the app, or has the clip in its small window: what follows its end waits for their return. */
  away: (isAway: boolean) => void
}

export interface VideoPlayerOptions {
  /** Each clip begins anew at its end, which nobody is told. */
  isLooping?: boolean
}

/** One player outlives many clips. After its release every call is harmless. */
export interface VideoPlayer {
  readonly isPlaying: boolean
  readonly positionMillis: number
  /** 0 while it isn't known. */
  readonly durationMillis: number
  /** So much is loaded ahead that other clips may use the line. */
  readonly isBufferedAhead: boolean
  /** Takes a clip in place of the one before; it waits at the position until it is told to play. */
  load(uri: string, positionMillis: number): void
  /** For a clip that has ended, seek first. */
  play(): void
  pause(): void
  seek(positionMillis: number): void
  /** Only the clip in view tells its time and loads far ahead; the others load their first seconds. */
  setInView(isInView: boolean): void
  listen(listeners: Partial<VideoListeners>): () => void
  release(): void
}

export interface VideoViewProps {
  player: VideoPlayer
  style?: StyleProp<ViewStyle>
  /** A clip that plays goes on in a small window when the app is left. */
  isPictureInPictureEnabled?: boolean
}
