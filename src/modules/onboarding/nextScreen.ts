import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { selectHasSeenAcquisitionSurvey } from '@/state/slices/persistedLocalDataSlice'

interface Viewer {
  surveyVariant: string
  hasSeenSurvey: boolean
  isNotificationsScreenDue: boolean
}

/** The steps are notifications, survey and genres. Steps that aren't due are skipped. */
export function getNextScreen({ surveyVariant, hasSeenSurvey, isNotificationsScreenDue }: Viewer) {
  if (isNotificationsScreenDue) return '/onboarding/notifications'
  if (surveyVariant === 'survey' && !hasSeenSurvey) return '/onboarding/acquisition-survey'
  return '/onboarding/genre-selection'
}

export function useNextScreen({ isNotificationsScreenDue }: Pick<Viewer, 'isNotificationsScreenDue'>) {
  const { variantName: surveyVariant } = useSafeABTest('testUserAcquisitionSurvey')
  const hasSeenSurvey = useAppSelector(selectHasSeenAcquisitionSurvey)
  return getNextScreen({ surveyVariant, hasSeenSurvey, isNotificationsScreenDue })
}
