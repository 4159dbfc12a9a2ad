import { router } from 'expo-router'
import { handleAdjustDeeplink, isAdjustDeeplink, isIterableLink, wasLeftInPlayer } from '@/modules/deepLinks'

/** Follows the attribution service's links, which the CRM can't resolve. Returns false for all others. */
export function handleCrmLink(url: string) {
  // The CRM returns tracked links that it couldn't resolve. Android would open them with this app, which would pass
  // them to the CRM again, without end.
  if (isIterableLink(url)) return true
  if (!isAdjustDeeplink(url)) return false
  if (wasLeftInPlayer() && router.canGoBack()) router.back()
  void handleAdjustDeeplink({ url, currentScreen: '/', source: 'adjust-deeplink-iterable-link' })
  return true
}
