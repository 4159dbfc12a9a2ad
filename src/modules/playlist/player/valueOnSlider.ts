import type { PlaybackInfo } from '@/modules/reel'

/** 0 to 1; a clip whose duration isn't known stands at its start. */
export function valueOnSlider({
  positionMillis,
  durationMillis,
}: Pick<PlaybackInfo, 'positionMillis' | 'durationMillis'>) {
  return durationMillis > 0 ? Math.min(Math.max(positionMillis / durationMillis, 0), 1) : 0
}
