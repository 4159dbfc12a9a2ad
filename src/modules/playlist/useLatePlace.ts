import { isAnyOf } from '@reduxjs/toolkit'
import { useEffectEvent, useLayoutEffect } from 'react'
import type { SeriesProgress } from '@/contract/records/progress'
import { followOtherTab } from '@/state/slices'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { startAppListening } from '@/state/store'

/** For who has begun before the service had told their place, here or in another tab: it lies elsewhere. */
export function useLatePlace(seriesId: number, goOn: (progress: SeriesProgress) => void) {
  const handlePlace = useEffectEvent(goOn)
  // As early as the first report, which the answer may follow at once.
  useLayoutEffect(
    () =>
      startAppListening({
        matcher: isAnyOf(replaceLocalSeriesProgress, followOtherTab),
        effect(_, { getOriginalState, getState }) {
          const { session, seriesProgress } = getOriginalState()
          const place = getState().seriesProgress[seriesId]
          if (session.isProgressTold || !place || place === seriesProgress[seriesId]) return
          // What this device goes on with hasn't been sent yet.
          if (!place.isUnsent) handlePlace(place)
        },
      }),
    [seriesId],
  )
}
