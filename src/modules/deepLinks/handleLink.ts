import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { openCrmLink } from '@/platform/services/crmSdk'
import { markDidOpenAppFromDeeplinkInSession } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { branchInitializer } from './branch/branchInitializer'
import { getDestination } from './destination'
import { handleDeeplinkUrl } from './handleDeeplink'
import { isAppSchemeLink, isBranchLink, isIterableLink, isSignInRedirect } from './links'
import { shouldSkipLinkingForNotificationUrl } from './notificationUrl'
import { openDestinationOnTabs } from './openDestination'
import { dismissAllScreens } from './prepareStack'
import { isRepeatedLink } from './repeatedLink'

async function openBranchLink(isLaunchLink: boolean) {
  if (!isLaunchLink) {
    // Only dismiss the open screens. `branchInitializer` gets the link from Branch's SDK, and opens the link's screen.
    dismissAllScreens()
    return
  }
  await branchInitializer.init()
  await branchInitializer.handleColdStartBranchLink()
}

/**
 * Follows a link that was opened outside the app. `appState` is "inactive" if the link launched the app, and
 * "background" otherwise.
 */
export function handleLink(url: string, appState: 'inactive' | 'background') {
  if (isSignInRedirect(url)) return
  const isLaunchLink = appState === 'inactive'
  if (!isLaunchLink) store.dispatch(markDidOpenAppFromDeeplinkInSession())
  if (isAppSchemeLink(url)) {
    // These links only open a screen, so they don't need the viewer's consent.
    if (shouldSkipLinkingForNotificationUrl(url) || isRepeatedLink(url)) return
    return openDestinationOnTabs(getDestination(url))
  }

  const { currentScreen, shouldShowOnboarding } = store.getState().session
  trackInfo('standard-deeplink-received', { url: sanitizeUrlForLogging(url), currentScreen, appState })
  const isInFirstRun = shouldShowOnboarding || currentScreen?.includes('onboarding')
  if ((isInFirstRun && !isLaunchLink) || isRepeatedLink(url)) return
  if (isIterableLink(url)) return openCrmLink(url)
  if (isBranchLink(url)) return openBranchLink(isLaunchLink)
  handleDeeplinkUrl({ url, currentScreen, source: 'deeplink-listener' })
}
