import { type ConsentCategory, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import type { RootState } from '@/state/store'

// Check these before sending anything about a viewer to an outside service. The only exception is the CRM's SDK, which
// always knows their user id, because pushes need it.

export const ADJUST_REQUIRED_CATEGORY = 'socialMedia'
export const BRANCH_REQUIRED_CATEGORY = 'socialMedia'
export const ITERABLE_REQUIRED_CATEGORY = 'functional'

/** Without a consent service, no consent is needed. */
const isGiven =
  (category: ConsentCategory) =>
  ({ oneTrust: { isOneTrustEnabled, isInitialized, preferences } }: RootState) =>
    !isOneTrustEnabled || (isInitialized && preferences[category] === OneTrustConsentStatus.GIVEN)

export const canInitializeAdjust = isGiven(ADJUST_REQUIRED_CATEGORY)
export const canInitializeBranch = isGiven(BRANCH_REQUIRED_CATEGORY)
export const canInitializeIterable = isGiven(ITERABLE_REQUIRED_CATEGORY)

export const shouldTeardownBranch = ({
  oneTrust: { isOneTrustEnabled, isInitialized, preferences },
}: RootState) =>
  isOneTrustEnabled && isInitialized && preferences[BRANCH_REQUIRED_CATEGORY] === OneTrustConsentStatus.DENIED

/** True while the viewer hasn't answered the consent banner. Links and attribution don't change their state before. */
export const isBannerUnanswered = ({ oneTrust }: RootState) =>
  oneTrust.isOneTrustEnabled && !oneTrust.consentFlowCompleted

/** False until the consent service has started after a launch: the stored consent may be outdated. */
export const isConsentKnown = (state: RootState) => state.oneTrust.isInitialized && !isBannerUnanswered(state)

/** True when it is decided whether the CRM may track the viewer. Reports that are only sent once wait for this. */
export const isIterableConsentDecided = (state: RootState) =>
  isConsentKnown(state) &&
  (!state.oneTrust.isOneTrustEnabled ||
    state.oneTrust.preferences[ITERABLE_REQUIRED_CATEGORY] !== OneTrustConsentStatus.NOT_YET_GATHERED)

/** Incoming links are only followed when this is true. */
export const isConsentResolved = ({ oneTrust }: RootState) => oneTrust.consentFlowCompleted
