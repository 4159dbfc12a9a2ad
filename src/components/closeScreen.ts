import { router } from 'expo-router'
import { openInHomeEntry } from '@/platform/links/browserHistory'

/** Goes back. If there is no previous screen, for example after a link has opened this one, opens the home screen. */
export function closeScreen() {
  if (router.canGoBack()) router.back()
  else openInHomeEntry(() => router.replace('/(tabs)'))
}
