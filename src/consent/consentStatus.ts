import {
  type ConsentCategory,
  ONE_TRUST_CATEGORY_IDS,
  OneTrustConsentStatus,
} from '@/state/slices/oneTrustSlice'

export const consentCategories = Object.keys(ONE_TRUST_CATEGORY_IDS) as ConsentCategory[]

/** Pass undefined if the viewer hasn't decided yet. */
export function toConsentStatus(isConsented: boolean | undefined) {
  if (isConsented === undefined) return OneTrustConsentStatus.NOT_YET_GATHERED
  return isConsented ? OneTrustConsentStatus.GIVEN : OneTrustConsentStatus.DENIED
}
