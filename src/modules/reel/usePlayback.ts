import { useSyncExternalStore } from 'react'
import type { ClipState } from './clipState'

/** What is known of the clip on one page. */
export interface PlaybackInfo extends ClipState {
  /** Its first picture can be seen. */
  hasFrame: boolean
  isPlaying: boolean
  positionMillis: number
  /** 0 while it isn't known. */
  durationMillis: number
}

/** Kept outside the render state: the position changes four times a second, the drawing much less often. */
export interface Playback {
  get: () => PlaybackInfo
  subscribe: (listener: () => void) => () => void
}

/** Draws anew only when what is selected changes; so select a text or a flag, not the time. */
export const usePlayback = <T extends string | number | boolean>(
  { get, subscribe }: Playback,
  select: (info: PlaybackInfo) => T,
) => useSyncExternalStore(subscribe, () => select(get()))
