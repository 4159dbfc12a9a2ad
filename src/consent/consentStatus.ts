import {
  type ConsentCategory,
  ONE_TRUST_CATEGORY_IDS,
  OneTrustConsentStatus,
} from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'

export const consentCategories = Object.keys(ONE_TRUST_CATEGORY_IDS) as ConsentCategory[]

/** Undefined as long as the viewer hasn't decided. */
export function toConsentStatus(isConsented: boolean | undefined) {
  if (isConsented === undefined) return OneTrustConsentStatus.NOT_YET_GATHERED
  return isConsented ? OneTrustConsentStatus.GIVEN : OneTrustConsentStatus.DENIED
}

/** Where no consent service runs, nothing needs the viewer's consent. */
export function isConsentGiven(category: ConsentCategory) {
  const { isOneTrustEnabled, isInitialized, preferences } = store.getState().oneTrust
  return !isOneTrustEnabled || (isInitialized && preferences[category] === OneTrustConsentStatus.GIVEN)
}
