import type { StyleProp, ViewStyle } from 'react-native'

export interface VideoListeners {
  /** Enough data has loaded to start the clip, or to resume it after a stall. */
  ready: () => void
  /** The player has to wait for data. */
  stall: () => void
  /** The first frame is visible. Sent once for each load. */
  frame: () => void
  playing: (isPlaying: boolean) => void
  /** Sent about four times a second, only by the player in view. */
  time: (positionMillis: number) => void
  /**
   * The clip was paused or resumed by something other than the app: a phone call, the buttons of headphones or of
   * picture-in-picture, or headphones that were unplugged.
   */
  systemToggle: (isPlaying: boolean) => void
  /** Not sent by looping players. */
  end: () => void
  /** The sound was turned off or on. Browsers mute videos until the first tap. */
  mute: (isMuted: boolean) => void
  error: (message: string) => void
  /** `isAway` is true while the app is in the background or shows the clip in picture-in-picture. */
  away: (isAway: boolean) => void
}

export interface VideoPlayerOptions {
  isLooping?: boolean
}

/** A player can load many clips, one after another. After `release()`, all calls are ignored. */
export interface VideoPlayer {
  readonly isPlaying: boolean
  readonly positionMillis: number
  /** 0 until the clip has loaded. */
  readonly durationMillis: number
  /** True if several seconds are buffered, so that other clips may start to load. */
  readonly isBufferedAhead: boolean
  /**
   * Replaces the current clip. The new one stays paused until `play()`, which can be called before the clip has loaded.
   */
  load(uri: string, positionMillis: number): void
  /** Call `seek()` first if the clip has ended. */
  play(): void
  pause(): void
  seek(positionMillis: number): void
  /** Only the player in view reports its position and buffers more than the first seconds of its clip. */
  setInView(isInView: boolean): void
  listen(listeners: Partial<VideoListeners>): () => void
  release(): void
}

export interface VideoViewProps {
  player: VideoPlayer
  style?: StyleProp<ViewStyle>
  /** If true, a playing clip continues in picture-in-picture when the viewer leaves the app. */
  isPictureInPictureEnabled?: boolean
}
