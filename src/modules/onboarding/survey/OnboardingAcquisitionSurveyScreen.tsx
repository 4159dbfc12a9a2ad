import { router, useLocalSearchParams } from 'expo-router'
import { useCallback, useRef } from 'react'
import { toSeriesId } from '@/modules/series'
import { AcquisitionSurvey } from './AcquisitionSurvey'
import { openSeries } from './openSeries'

/** A part of the first run, or, with a series in the route, a question on the way into its player. */
export function OnboardingAcquisitionSurveyScreen() {
  const { seriesId } = useLocalSearchParams<{ seriesId?: string }>()
  const isOpening = useRef(false)

  const goOn = useCallback(
    async ({ wasShown }: { wasShown: boolean }) => {
      if (!seriesId) return router.replace('/onboarding/genre-selection')
      if (isOpening.current) return
      isOpening.current = true
      try {
        await openSeries(toSeriesId(seriesId))
      } catch {
        // No answer: the survey stays, and its buttons try again. Where none is shown there is nothing to stay for.
        if (!wasShown) router.replace('/(tabs)')
      } finally {
        isOpening.current = false
      }
    },
    [seriesId],
  )

  return <AcquisitionSurvey context={seriesId ? 'modal' : 'onboarding'} onContinue={goOn} />
}
