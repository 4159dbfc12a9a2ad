import { isAnyOf } from '@reduxjs/toolkit'
import { stateChangedInOtherTab } from '@/state/slices'
import { markAsInitialized, setConsentFlowCompleted, updatePreferences } from '@/state/slices/oneTrustSlice'
import { branchFirstOpenCompleted } from '@/state/slices/sessionSlice'
import { type RootState, startAppListening } from '@/state/store'
import { consentBasedServiceRegistry } from './consentBasedServiceRegistry'
import {
  canInitializeAdjust,
  canInitializeBranch,
  canInitializeIterable,
  isBannerUnanswered,
  shouldTeardownBranch,
} from './consentServiceRequirements'

function handleBranchConsentChange(state: RootState) {
  const branch = consentBasedServiceRegistry.getBranchInitializer()
  if (!branch?.isFirstOpenCompleted?.() || isBannerUnanswered(state)) return
  if (canInitializeBranch(state)) branch.setTrackingEnabled(true)
  else if (shouldTeardownBranch(state)) branch.setTrackingEnabled(false)
}

function handleAdjustConsentChange(state: RootState) {
  if (isBannerUnanswered(state)) return
  consentBasedServiceRegistry.getAdjustService()?.setTrackingEnabled(canInitializeAdjust(state))
}

function handleIterableConsentChange(state: RootState) {
  const iterable = consentBasedServiceRegistry.getIterableInitializer()
  void iterable?.init?.()
  iterable?.setTrackingEnabled(canInitializeIterable(state))
}

/** Enables or disables tracking in each outside service when the viewer's consent changes. */
export function registerConsentServiceListeners() {
  startAppListening({
    matcher: isAnyOf(markAsInitialized, setConsentFlowCompleted, updatePreferences, branchFirstOpenCompleted),
    effect: (_, { getState }) => handleBranchConsentChange(getState()),
  })
  startAppListening({
    matcher: isAnyOf(markAsInitialized, setConsentFlowCompleted, updatePreferences),
    effect: (_, { getState }) => handleAdjustConsentChange(getState()),
  })
  startAppListening({
    matcher: isAnyOf(markAsInitialized, updatePreferences),
    effect: (_, { getState }) => handleIterableConsentChange(getState()),
  })
  startAppListening({
    // Matches if the viewer has changed their consent in another browser tab.
    predicate: (action, { oneTrust }, before) =>
      stateChangedInOtherTab.match(action) && oneTrust.isInitialized && oneTrust !== before.oneTrust,
    effect: (_, { getState }) => {
      const state = getState()
      handleBranchConsentChange(state)
      handleAdjustConsentChange(state)
      handleIterableConsentChange(state)
    },
  })
}
