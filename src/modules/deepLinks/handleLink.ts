import { router } from 'expo-router'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { wait } from '@/platform/network/wait'
import { openCrmLink } from '@/platform/services/crmSdk'
import { markDidOpenAppFromDeeplinkInSession } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { branchInitializer } from './branch/branchInitializer'
import { handleDeeplinkUrl } from './handleDeeplink'
import {
  extractPathAndParams,
  isAppSchemeLink,
  isBranchLink,
  isHome,
  isIterableLink,
  isSignInAnswer,
  LINK_PREFIX,
  toRoute,
} from './links'
import { shouldSkipLinkingForNotificationUrl } from './notificationUrl'
import { dismissAllScreens } from './prepareStack'

/** As long as the dismissed screens need to leave. */
const DISMISS_DELAY_MS = 500

/** The app's own links name a screen, which opens whatever the viewer says on consent. */
async function openAppSchemeLink(url: string) {
  if (shouldSkipLinkingForNotificationUrl(url)) return
  dismissAllScreens()
  const { pathname, params } = extractPathAndParams(url, LINK_PREFIX)
  const route = toRoute(pathname)
  await wait(DISMISS_DELAY_MS)
  if (isHome(route)) router.replace('/(tabs)')
  else router.push({ pathname: route as '/', params }, { withAnchor: true })
}

async function openBranchLink(isLaunchLink: boolean) {
  if (!isLaunchLink) {
    // Its facts come by themselves.
    dismissAllScreens()
    return
  }
  await branchInitializer.init()
  await branchInitializer.handleColdStartBranchLink()
}

/** The launch link is "inactive"; those that come while the app runs are "background". */
export function handleLink(url: string, appState: 'inactive' | 'background') {
  if (isSignInAnswer(url)) return
  const isLaunchLink = appState === 'inactive'
  if (!isLaunchLink) store.dispatch(markDidOpenAppFromDeeplinkInSession())
  if (isAppSchemeLink(url)) return openAppSchemeLink(url)

  const { currentScreen, shouldShowOnboarding } = store.getState().session
  trackInfo('standard-deeplink-received', { url: sanitizeUrlForLogging(url), currentScreen, appState })
  const isInFirstRun = shouldShowOnboarding || currentScreen?.includes('onboarding')
  if (isInFirstRun && !isLaunchLink) return
  if (isIterableLink(url)) return openCrmLink(url)
  if (isBranchLink(url)) return openBranchLink(isLaunchLink)
  handleDeeplinkUrl({ url, currentScreen, source: 'deeplink-listener' })
}
