import { Redirect } from 'expo-router'
import { useSession } from '@/state/hooks'

/** Opens onboarding or the tabs once the app is ready. The tabs' own path is "/(tabs)", because "/" is this screen. */
export function TopLevelAppIndex() {
  const { isAppReady, shouldShowOnboarding } = useSession()
  if (!isAppReady) return null
  return <Redirect href={shouldShowOnboarding ? '/onboarding/intro' : '/(tabs)'} />
}
