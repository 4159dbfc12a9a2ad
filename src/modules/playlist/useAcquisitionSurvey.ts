import { router } from 'expo-router'
import { useEffect } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { selectHasSeenAcquisitionSurvey } from '@/state/slices/persistedLocalDataSlice'

/** The survey comes first where it is due, and opens the series again when it is done. */
export function useAcquisitionSurvey(seriesId: number) {
  const { variantName } = useSafeABTest('testUserAcquisitionSurvey')
  const hasSeenSurvey = useAppSelector(selectHasSeenAcquisitionSurvey)
  const isDue = variantName === 'survey' && !hasSeenSurvey && seriesId !== 0

  useEffect(() => {
    if (!isDue) return
    router.replace({ pathname: '/onboarding/acquisition-survey', params: { seriesId: String(seriesId) } })
  }, [isDue, seriesId])
}
