import { Redirect } from 'expo-router'
import { useSession } from '@/state/hooks'

/**
 * The screen at "/". Redirects to onboarding or to the tabs as soon as the app is ready. The path of the tabs is
 * "/(tabs)", because "/" is this screen.
 */
export function TopLevelAppIndex() {
  const { isAppReady, shouldShowOnboarding } = useSession()
  if (!isAppReady) return null
  return <Redirect href={shouldShowOnboarding ? '/onboarding/intro' : '/(tabs)'} />
}
