import { isAnyOf } from '@reduxjs/toolkit'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { isConsentResolved } from '@/consent/mayTrack'
import { resolveAttributionLink } from '@/platform/services/attribution'
import { markAsInitialized, setConsentFlowCompleted } from '@/state/slices/oneTrustSlice'
import {
  addToSessionDeeplinks,
  clearQueuedDeeplinkPendingConsent,
  type DeeplinkParams,
  setDeeplinkNavigation,
  setQueuedDeeplinkPendingConsent,
} from '@/state/slices/sessionSlice'
import { startAppListening, store } from '@/state/store'
import { getDestination } from './destination'
import { rememberClick } from './followedClick'
import { readQuery } from './links'
import { prepareStack } from './prepareStack'

interface Origin {
  /** The screen that was shown when the link arrived. Defaults to the current screen. */
  currentScreen?: string
  /** Name of the service or listener that received the link. Only used in events. */
  source?: string
}

type ReceivedParams = Origin & { params: DeeplinkParams }
type ReceivedUrl = Origin & { url: string }

/** Stores the link's destination in the session. `DeepLinkNavigation` opens that screen. */
function processDeeplinkParams({ params, currentScreen, source }: ReceivedParams) {
  rememberClick(params)
  prepareStack(currentScreen || store.getState().session.currentScreen)
  store.dispatch(setDeeplinkNavigation(getDestination(params, source)))
  store.dispatch(addToSessionDeeplinks(params))
}

const toPayload = ({ params, ...origin }: ReceivedParams) => ({
  params: sanitizeParamsForLogging(params),
  ...origin,
})

/** Stores a link until the viewer has answered the consent banner. A newer link replaces the stored one. */
export function queueDeeplink(received: ReceivedParams) {
  trackInfo('deeplink-queued-pending-consent', toPayload(received))
  store.dispatch(setQueuedDeeplinkPendingConsent(received))
}

export function processQueuedDeeplinkIfConsentResolved() {
  const { queuedDeeplinkPendingConsent: queued } = store.getState().session
  if (!queued || !isConsentResolved(store.getState())) return
  store.dispatch(clearQueuedDeeplinkPendingConsent())
  processDeeplinkParams(queued)
}

export function registerDeepLinkListeners() {
  startAppListening({
    matcher: isAnyOf(markAsInitialized, setConsentFlowCompleted),
    effect: processQueuedDeeplinkIfConsentResolved,
  })
}

export function handleDeeplinkParams(received: ReceivedParams) {
  trackInfo('deeplink-params-received', toPayload(received))
  if (isConsentResolved(store.getState())) processDeeplinkParams(received)
  else if (Object.keys(received.params).length > 0) queueDeeplink(received)
}

/** Follows a link whose destination is in its query parameters. Does nothing if the URL is invalid. */
export function handleDeeplinkUrl({ url, ...origin }: ReceivedUrl) {
  const params = readQuery(url)
  if (params) handleDeeplinkParams({ params, ...origin })
}

/** Follows a short link of the attribution service, after asking the service for the full link. */
export async function handleAdjustDeeplink({ url, ...origin }: ReceivedUrl) {
  handleDeeplinkUrl({ url: await resolveAttributionLink(url), ...origin })
}
