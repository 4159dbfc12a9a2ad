import { router, useLocalSearchParams } from 'expo-router'
import { useCallback, useRef } from 'react'
import { toSeriesId } from '@/modules/series'
import { AcquisitionSurvey } from './AcquisitionSurvey'
import { openSeries } from './openSeries'

/** A step of onboarding. With a `seriesId` in the route, it is shown before that series' player instead. */
export function OnboardingAcquisitionSurveyScreen() {
  const { seriesId } = useLocalSearchParams<{ seriesId?: string }>()
  const isOpening = useRef(false)

  const handleContinue = useCallback(
    async ({ wasShown }: { wasShown: boolean }) => {
      if (!seriesId) return router.replace('/onboarding/genre-selection')
      if (isOpening.current) return
      isOpening.current = true
      try {
        await openSeries(toSeriesId(seriesId))
      } catch {
        // Without a connection the survey stays open, and its buttons try again. An empty survey has no buttons.
        if (!wasShown) router.replace('/(tabs)')
      } finally {
        isOpening.current = false
      }
    },
    [seriesId],
  )

  return <AcquisitionSurvey context={seriesId ? 'modal' : 'onboarding'} onContinue={handleContinue} />
}
