import { router } from 'expo-router'
import { handleAdjustDeeplink, isAdjustDeeplink, isIterableLink, wasLeftInPlayer } from '@/modules/deepLinks'

/**
 * Called by the CRM's SDK for each link in its messages. Follows links of the attribution service, which the SDK can't
 * resolve. Returns false for links that the SDK should open itself.
 */
export function handleCrmLink(url: string) {
  // Ignore the CRM's tracked links here: the SDK only passes them on if it couldn't resolve them. Android would open
  // them with this app, which would pass them to the SDK again, in an endless loop.
  if (isIterableLink(url)) return true
  if (!isAdjustDeeplink(url)) return false
  if (wasLeftInPlayer() && router.canGoBack()) router.back()
  void handleAdjustDeeplink({ url, currentScreen: '/', source: 'adjust-deeplink-iterable-link' })
  return true
}
