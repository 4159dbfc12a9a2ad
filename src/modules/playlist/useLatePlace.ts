import { useEffectEvent, useLayoutEffect } from 'react'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { startAppListening, store } from '@/state/store'

/** For who has begun, or come back, before the service had told their place. */
export function useLatePlace(seriesId: number, goOn: (progress: SeriesProgress) => void) {
  function handlePlace() {
    const place = store.getState().seriesProgress[seriesId]
    if (place) goOn(place)
  }
  const handleAnswer = useEffectEvent(handlePlace)
  // As early as the first report, which the answer may follow at once.
  useLayoutEffect(
    () =>
      startAppListening({
        actionCreator: replaceLocalSeriesProgress,
        effect(_, { getOriginalState }) {
          if (!getOriginalState().session.isProgressTold) handleAnswer()
        },
      }),
    [],
  )
  // Another tab may have gone on: before the player writes over that.
  useReturnToForeground(handlePlace)
}
