import { type ConsentCategory, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import type { RootState } from '@/state/store'

// Before you send data about a viewer to Adjust, Branch or Iterable, call one of these functions to find out whether
// that is allowed. The only exception is the viewer's id: Iterable's SDK always needs it for push notifications.

export const ADJUST_REQUIRED_CATEGORY = 'socialMedia'
export const BRANCH_REQUIRED_CATEGORY = 'socialMedia'
export const ITERABLE_REQUIRED_CATEGORY = 'functional'

/** If the consent service is disabled, no consent is needed. */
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

/** True until the viewer has answered the consent banner. Branch and Adjust keep their tracking settings until then. */
export const isBannerUnanswered = ({ oneTrust }: RootState) =>
  oneTrust.isOneTrustEnabled && !oneTrust.consentFlowCompleted

/**
 * True if the viewer has answered the banner and the consent service has started in this launch. Before it starts, the
 * stored consent may be outdated.
 */
export const isConsentKnown = (state: RootState) => state.oneTrust.isInitialized && !isBannerUnanswered(state)

const isDecided = (category: ConsentCategory) => (state: RootState) =>
  isConsentKnown(state) &&
  (!state.oneTrust.isOneTrustEnabled ||
    state.oneTrust.preferences[category] !== OneTrustConsentStatus.NOT_YET_GATHERED)

/** True once it is decided whether Adjust may track the viewer. */
export const isAdjustConsentDecided = isDecided(ADJUST_REQUIRED_CATEGORY)

/** True once it is decided whether Iterable, the CRM, may track the viewer. Events that are sent earlier are lost. */
export const isIterableConsentDecided = isDecided(ITERABLE_REQUIRED_CATEGORY)

/** Deep links wait until this is true. */
export const isConsentResolved = ({ oneTrust }: RootState) => oneTrust.consentFlowCompleted
