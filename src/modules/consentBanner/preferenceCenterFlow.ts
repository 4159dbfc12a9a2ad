import { onNextTouch } from '@/components/TouchShield'
import { storeConsentChanges } from '@/consent/followConsentChanges'
import { declineAllConsent, showPreferenceCenterUI } from '@/platform/services/consentSdk'
import { isIos } from '@/state/platformFacts'
import {
  dismissConsentBanner,
  everythingRefused,
  setConsentFlowCompleted,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'

const BANNER_FADE_MS = 200
/** The time after which the preference center certainly covers the app. */
const PREFERENCE_CENTER_OPEN_MS = 1500

/** True from the viewer's tap on "Customize" until the preference center opens. */
let isPreferenceCenterDue = false

function completeFlow() {
  storeConsentChanges()
  store.dispatch(setConsentFlowCompleted(true))
}

/** Call this when the banner has closed. Has no effect after "Accept All", or if the preference center is open. */
export function openPreferenceCenter() {
  if (isPreferenceCenterDue) showPreferenceCenterUI(completeFlow)
  isPreferenceCenterDue = false
}

/** Denies all categories, and then opens the preference center, where the viewer can allow some of them. */
export async function customize() {
  await declineAllConsent()
  // The viewer may have completed the consent flow with an earlier banner, so start it again.
  store.dispatch(setConsentFlowCompleted(false))
  // Don't wait for reports of this refusal: the consent service only reports changes, and only after it has started.
  store.dispatch(updatePreferences(everythingRefused))
  isPreferenceCenterDue = true
  store.dispatch(dismissConsentBanner())
  // On iOS the preference center can't open until the banner has closed, so the banner's `onDismiss` opens it.
  if (!isIos) setTimeout(openPreferenceCenter, BANNER_FADE_MS)
  // The SDK doesn't report when the viewer closes the preference center without a change. The next touch in the app
  // means that they have closed it.
  setTimeout(() => onNextTouch(completeFlow), PREFERENCE_CENTER_OPEN_MS)
}
