import { router } from 'expo-router'
import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { selectHasSeenAcquisitionSurvey } from '@/state/slices/persistedLocalDataSlice'

/**
 * The survey comes first where it is due, and opens the series again when it is done. Flags that come later than the
 * player interrupt no episode.
 */
export function useAcquisitionSurvey(seriesId: number) {
  const { variantName } = useSafeABTest('testUserAcquisitionSurvey')
  const hasSeenSurvey = useAppSelector(selectHasSeenAcquisitionSurvey)
  const [isWanted] = useState(variantName === 'survey')
  const isDue = isWanted && !hasSeenSurvey && seriesId !== 0

  useEffect(() => {
    if (!isDue) return
    router.replace({ pathname: '/onboarding/acquisition-survey', params: { seriesId: String(seriesId) } })
  }, [isDue, seriesId])
}
