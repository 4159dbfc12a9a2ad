import { router } from 'expo-router'

/** Goes back. A screen without a previous one, such as one that a link has opened, is replaced by the home screen. */
export function closeScreen() {
  if (router.canGoBack()) router.back()
  else router.replace('/(tabs)')
}
