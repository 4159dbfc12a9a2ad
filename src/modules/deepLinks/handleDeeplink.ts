import { isAnyOf } from '@reduxjs/toolkit'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { isConsentResolved } from '@/consent/consentServiceRequirements'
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
import { rememberClick } from './followedClick'
import { readQuery, toRoute } from './links'
import { prepareStack } from './prepareStack'

interface Origin {
  /** Where the viewer was when the link came; left out, it is where they are. */
  currentScreen?: string
  /** Who brought the link. */
  source?: string
}

type ReceivedParams = Origin & { params: DeeplinkParams }
type ReceivedUrl = Origin & { url: string }

/** Links are written by many hands: whatever stands in a field is read as text. */
const toText = (value: unknown) => String(value ?? '') || undefined

function toHop({ params, source }: ReceivedParams) {
  const seriesId = toText(params.seriesId)
  const slug = toText(params.slug)
  if (seriesId || slug) {
    const episodeNumber = toText(params.episodeNumber)
    return { screenName: '/playlist', params: { seriesId, slug, episodeNumber, source } }
  }
  const shelfSlug = toText(params.shelfSlug)
  if (shelfSlug) return { screenName: '/shelves', params: { slug: shelfSlug, source } }
  const route = toRoute(toText(params.path) ?? '')
  return { screenName: route === '/' ? '/(tabs)' : route }
}

/** The hop waits in the store for the navigation to stand. */
function processDeeplinkParams(received: ReceivedParams) {
  rememberClick(received.params)
  prepareStack(received.currentScreen || store.getState().session.currentScreen)
  store.dispatch(setDeeplinkNavigation(toHop(received)))
  store.dispatch(addToSessionDeeplinks(received.params))
}

const toPayload = ({ params, ...origin }: ReceivedParams) => ({
  params: sanitizeParamsForLogging(params),
  ...origin,
})

/** Only the newest link waits for the viewer's answer on consent. */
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

startAppListening({
  matcher: isAnyOf(markAsInitialized, setConsentFlowCompleted),
  effect: processQueuedDeeplinkIfConsentResolved,
})

export function handleDeeplinkParams(received: ReceivedParams) {
  trackInfo('deeplink-params-received', toPayload(received))
  if (isConsentResolved(store.getState())) processDeeplinkParams(received)
  else if (Object.keys(received.params).length > 0) queueDeeplink(received)
}

/** Leads where the link's query says; what is no address leads nowhere. */
export function handleDeeplinkUrl({ url, ...origin }: ReceivedUrl) {
  const params = readQuery(url)
  if (params) handleDeeplinkParams({ params, ...origin })
}

/** The attribution service knows what its short links stand for. */
export async function handleAdjustDeeplink({ url, ...origin }: ReceivedUrl) {
  handleDeeplinkUrl({ url: await resolveAttributionLink(url), ...origin })
}
