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
  isAsking,
  shouldTeardownBranch,
} from './consentServiceRequirements'

function handleBranchConsentChange(state: RootState) {
  const branch = consentBasedServiceRegistry.getBranchInitializer()
  if (!branch?.isFirstOpenCompleted?.() || isAsking(state)) return
  if (canInitializeBranch(state)) branch.setTrackingEnabled(true)
  else if (shouldTeardownBranch(state)) branch.setTrackingEnabled(false)
}

function handleAdjustConsentChange(state: RootState) {
  if (isAsking(state)) return
  consentBasedServiceRegistry.getAdjustService()?.setTrackingEnabled(canInitializeAdjust(state))
}

function handleIterableConsentChange(state: RootState) {
  const iterable = consentBasedServiceRegistry.getIterableInitializer()
  void iterable?.init?.()
  iterable?.setTrackingEnabled(canInitializeIterable(state))
}

/** Tells each outside service, at every change of consent, whether it may track. */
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
    // The choice was another tab's, whose actions this one doesn't hear.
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
