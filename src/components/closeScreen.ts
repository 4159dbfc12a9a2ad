import { router } from 'expo-router'

/** A screen that was opened by a link has nothing under it: home takes its place. */
export function closeScreen() {
  if (router.canGoBack()) router.back()
  else router.replace('/(tabs)')
}
