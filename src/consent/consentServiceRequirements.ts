import { type ConsentCategory, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import type { RootState } from '@/state/store'

export const ADJUST_REQUIRED_CATEGORY = 'socialMedia'
export const BRANCH_REQUIRED_CATEGORY = 'socialMedia'
export const ITERABLE_REQUIRED_CATEGORY = 'functional'

/** Where no consent service runs, nothing needs the viewer's consent. */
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

/** As long as the viewer is still being asked, links and attribution are told nothing. */
export const isAsking = ({ oneTrust }: RootState) =>
  oneTrust.isOneTrustEnabled && !oneTrust.consentFlowCompleted

/** In this run: what an earlier one has left says nothing until consent has started. */
export const isConsentKnown = (state: RootState) => state.oneTrust.isInitialized && !isAsking(state)

/** Whether the CRM may hear of the viewer is decided: what is told once waits for it. */
export const isIterableDecided = (state: RootState) =>
  isConsentKnown(state) &&
  (!state.oneTrust.isOneTrustEnabled ||
    state.oneTrust.preferences[ITERABLE_REQUIRED_CATEGORY] !== OneTrustConsentStatus.NOT_YET_GATHERED)

/** What incoming links wait for. */
export const isConsentResolved = ({ oneTrust }: RootState) => oneTrust.consentFlowCompleted
