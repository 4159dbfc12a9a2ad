import { router } from 'expo-router'
import { handleAdjustDeeplink, isAdjustDeeplink, isIterableLink } from '@/modules/deepLinks'
import { SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE } from '@/state/appConstants'
import { store } from '@/state/store'

/** Takes the links of the attribution service, with which the CRM can do nothing. */
export function handleCrmLink(url: string) {
  // A tracked link that it couldn't resolve comes back as it was, and Android would open this app with it, again and again.
  if (isIterableLink(url)) return true
  if (!isAdjustDeeplink(url)) return false
  const { screenBeforeBackgroundAppState: lastScreen = '' } = store.getState().persistedLocalData
  if (SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE.includes(lastScreen) && router.canGoBack()) router.back()
  void handleAdjustDeeplink({ url, currentScreen: '/', source: 'adjust-deeplink-iterable-link' })
  return true
}
