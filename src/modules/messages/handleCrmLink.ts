import { router } from 'expo-router'
import { handleAdjustDeeplink, isAdjustDeeplink, isIterableLink, wasLeftInPlayer } from '@/modules/deepLinks'

/**
 * Called by the CRM's SDK for each link in its messages. Follows links of the attribution service, which the SDK can't
 * resolve. Returns false for links that the SDK should open itself.
 */
export function handleCrmLink(url: string) {
  // This is a tracked link that the SDK couldn't resolve. If the SDK opened it, Android would pass it back to this app,
  // and the app to the SDK, in an endless loop.
  if (isIterableLink(url)) return true
  if (!isAdjustDeeplink(url)) return false
  if (wasLeftInPlayer() && router.canGoBack()) router.back()
  void handleAdjustDeeplink({ url, currentScreen: '/', source: 'adjust-deeplink-iterable-link' })
  return true
}
