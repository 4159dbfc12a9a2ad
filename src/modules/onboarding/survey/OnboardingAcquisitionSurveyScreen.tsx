import { router, useLocalSearchParams } from 'expo-router'
import { useCallback, useRef } from 'react'
import { toSeriesId } from '@/modules/series'
import { AcquisitionSurvey } from './AcquisitionSurvey'
import { openSeries } from './openSeries'

/**
 * Shows the survey as a step of onboarding, or before the player opens a series. In the second case the route contains
 * a `seriesId`.
 */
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
        // Without a connection the survey stays open, and the viewer can press its buttons again. A survey without
        // options has no buttons, so open the tabs instead.
        if (!wasShown) router.replace('/(tabs)')
      } finally {
        isOpening.current = false
      }
    },
    [seriesId],
  )

  return <AcquisitionSurvey context={seriesId ? 'modal' : 'onboarding'} onContinue={handleContinue} />
}
