import {
  type ConsentCategory,
  type ConsentPreferences,
  consentCategories,
  OneTrustConsentStatus,
} from '@/state/slices/oneTrustSlice'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

export type ConsentResult =
  | {
      /** Undefined for a category that the viewer hasn't decided on. */
      choices: Record<ConsentCategory, boolean | undefined>
      /** True if the viewer hasn't answered the consent banner. Then `choices` are only default values. */
      isBannerDue: boolean
    }
  /** The main service has disabled the consent service on this device. */
  | 'not needed'
  /** The app can't ask the viewer, so everything is allowed that they haven't refused before. */
  | 'failed'
  /** There is no response yet. */
  | 'late'

/** Returns a category's new status. Only the viewer can undo their refusal. */
function updateStatus(stored: OneTrustConsentStatus, result: ConsentResult, category: ConsentCategory) {
  const keepRefusalOr = (status: OneTrustConsentStatus) => (stored === DENIED ? DENIED : status)
  if (result === 'late') return stored
  if (result === 'not needed' || result === 'failed') return keepRefusalOr(GIVEN)

  const isAllowed = result.choices[category]
  const hasDecided = !result.isBannerDue && isAllowed !== undefined
  if (hasDecided) return isAllowed ? GIVEN : DENIED
  return keepRefusalOr(isAllowed ? GIVEN : NOT_YET_GATHERED)
}

/** Returns what the store must contain after a request for the viewer's consent. */
export function applyConsentResult(stored: ConsentPreferences, result: ConsentResult) {
  const preferences = { ...stored }
  for (const name of consentCategories) preferences[name] = updateStatus(stored[name], result, name)
  const hasResponded = typeof result === 'object'
  return {
    preferences,
    shouldShowBanner: hasResponded && result.isBannerDue,
    /** False if everything is allowed without the consent service. The app then hides its preference center. */
    isServiceEnabled:
      result !== 'not needed' &&
      (hasResponded || consentCategories.some((name) => preferences[name] !== GIVEN)),
  }
}
