import { useSyncExternalStore } from 'react'

/** What is known of the clip on one page. */
export interface PlaybackInfo {
  positionMillis: number
  /** 0 while it isn't known. */
  durationMillis: number
  isPlaying: boolean
}

/** Kept outside the render state: the position changes four times a second, the drawing much less often. */
export function createPlayback(positionMillis: number) {
  let info: PlaybackInfo = { positionMillis, durationMillis: 0, isPlaying: false }
  const listeners = new Set<() => void>()
  return {
    get: () => info,
    record(changes: Partial<PlaybackInfo>) {
      info = { ...info, ...changes }
      for (const listener of listeners) listener()
    },
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

export type Playback = ReturnType<typeof createPlayback>

/** Draws anew only when what is selected changes; so select a text or a flag, not the time. */
export const usePlayback = <T extends string | number | boolean>(
  { get, subscribe }: Playback,
  select: (info: PlaybackInfo) => T,
) => useSyncExternalStore(subscribe, () => select(get()))
