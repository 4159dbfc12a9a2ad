import type { PlaybackInfo } from '@/modules/reel'

/** Converts a position to a value from 0 to 1. Returns 0 until the duration is known. */
export function valueOnSlider({
  positionMillis,
  durationMillis,
}: Pick<PlaybackInfo, 'positionMillis' | 'durationMillis'>) {
  return durationMillis > 0 ? Math.min(Math.max(positionMillis / durationMillis, 0), 1) : 0
}
