import { useEffectEvent, useLayoutEffect } from 'react'
import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { startAppListening } from '@/state/store'

/** For who has begun before the service had told their place: it lies further on. */
export function useLatePlace(seriesId: number, goOn: (progress: SeriesProgress) => void) {
  const handlePlace = useEffectEvent(goOn)
  // As early as the first report, which the answer may follow at once.
  useLayoutEffect(
    () =>
      startAppListening({
        actionCreator: replaceLocalSeriesProgress,
        effect(_, { getOriginalState, getState }) {
          const begun = getOriginalState().seriesProgress[seriesId]
          const place = getState().seriesProgress[seriesId]
          if (begun?.isTentative && place && place.updatedAt !== begun.updatedAt) handlePlace(place)
        },
      }),
    [seriesId],
  )
}
