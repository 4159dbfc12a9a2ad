import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { selectHasSeenAcquisitionSurvey } from '@/state/slices/persistedLocalDataSlice'

interface Viewer {
  surveyVariant: string
  hasSeenSurvey: boolean
  isNotificationsScreenDue: boolean
}

/**
 * Returns the next screen of onboarding: the notifications, the survey or the genres. Skips the screens that this
 * viewer doesn't need.
 */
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
