import { router } from 'expo-router'
import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { selectHasSeenAcquisitionSurvey } from '@/state/slices/persistedLocalDataSlice'

/**
 * Opens the acquisition survey before the series, if the experiment enables it. At the end, the survey opens the series
 * again. Flags that load after the player has opened are ignored, so that the survey doesn't interrupt an episode.
 */
export function useAcquisitionSurvey(seriesId: number) {
  const { variantName } = useSafeABTest('testUserAcquisitionSurvey')
  const hasSeenSurvey = useAppSelector(selectHasSeenAcquisitionSurvey)
  const [isEnabled] = useState(variantName === 'survey')
  const isDue = isEnabled && !hasSeenSurvey && seriesId !== 0

  useEffect(() => {
    if (!isDue) return
    router.replace({ pathname: '/onboarding/acquisition-survey', params: { seriesId: String(seriesId) } })
  }, [isDue, seriesId])
}
