import { subscribeToConsentChanges } from '@/platform/services/consentSdk'
import { createLateWriter } from '@/state/lateWriter'
import {
  type ConsentPreferences,
  consentCategories,
  ONE_TRUST_CATEGORY_IDS,
  OneTrustConsentStatus,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'

const { GIVEN, DENIED } = OneTrustConsentStatus

const BATCH_DELAY_MS = 500

let changes: Partial<ConsentPreferences> = {}

const writer = createLateWriter(() => {
  // While the banner is shown, the consent service reports refusals that the viewer hasn't made.
  if (!store.getState().oneTrust.showConsentBanner) store.dispatch(updatePreferences(changes))
  changes = {}
}, BATCH_DELAY_MS)

/** Stores the reported changes now, without waiting for further ones. */
export const storeConsentChanges = writer.writeNow

/** Stores what the viewer changes in the consent service's own screens. Combines quick changes. */
export function followConsentChanges() {
  subscribeToConsentChanges(Object.values(ONE_TRUST_CATEGORY_IDS), (id, isConsented) => {
    const category = consentCategories.find((name) => ONE_TRUST_CATEGORY_IDS[name] === id)
    if (!category) return
    changes[category] = isConsented ? GIVEN : DENIED
    writer.cancel()
    writer.schedule()
  })
}
