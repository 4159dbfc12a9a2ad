import { Redirect } from 'expo-router'
import { useSession } from '@/state/hooks'

/** Waits for the start and leads on; never to "/", which is this screen. */
export function TopLevelAppIndex() {
  const { isAppReady, shouldShowOnboarding } = useSession()
  if (!isAppReady) return null
  return <Redirect href={shouldShowOnboarding ? '/onboarding/intro' : '/(tabs)'} />
}
