import {
  type ConsentCategory,
  type ConsentPreferences,
  consentCategories,
  OneTrustConsentStatus,
} from '@/state/slices/oneTrustSlice'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

export type ConsentAnswer =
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

/** Returns a category's new status. As long as consent is needed, only the viewer can undo their refusal. */
function updateStatus(stored: OneTrustConsentStatus, answer: ConsentAnswer, category: ConsentCategory) {
  const keepRefusalOr = (status: OneTrustConsentStatus) => (stored === DENIED ? DENIED : status)
  if (answer === 'not needed') return GIVEN
  if (answer === 'failed') return keepRefusalOr(GIVEN)
  if (answer === 'late') return stored

  const isAllowed = answer.choices[category]
  if (answer.isBannerDue) return keepRefusalOr(isAllowed ? GIVEN : NOT_YET_GATHERED)
  if (isAllowed === undefined) return NOT_YET_GATHERED
  return isAllowed ? GIVEN : DENIED
}

/** Returns what the store must contain after an answer of the consent service, or without one. */
export function applyAnswer(stored: ConsentPreferences, answer: ConsentAnswer) {
  const preferences = { ...stored }
  for (const name of consentCategories) preferences[name] = updateStatus(stored[name], answer, name)
  const hasAnswered = typeof answer === 'object'
  return {
    preferences,
    shouldShowBanner: hasAnswered && answer.isBannerDue,
    /** If everything is allowed without an answer, the app hides what belongs to the consent service. */
    isServiceEnabled: hasAnswered || consentCategories.some((name) => preferences[name] !== GIVEN),
  }
}
