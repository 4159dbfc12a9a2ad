import { router } from 'expo-router'
import { handleAdjustDeeplink, isAdjustDeeplink, isIterableLink, wasLeftInPlayer } from '@/modules/deepLinks'

/**
 * Called by the CRM's SDK for each link in its messages. Follows links of the attribution service, which the SDK can't
 * resolve. Returns false for links that the SDK should open itself.
 */
export function handleCrmLink(url: string) {
  // The SDK couldn't resolve this tracked link. Return true, so that the SDK doesn't open it: Android would send the
  // link back to this app, and the app to the SDK, in an endless loop.
  if (isIterableLink(url)) return true
  if (!isAdjustDeeplink(url)) return false
  if (wasLeftInPlayer() && router.canGoBack()) router.back()
  void handleAdjustDeeplink({ url, currentScreen: '/', source: 'adjust-deeplink-iterable-link' })
  return true
}
