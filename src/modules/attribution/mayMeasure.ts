import { canInitializeAdjust, isConsentKnown } from '@/consent/consentServiceRequirements'
import { store } from '@/state/store'

/** Whether the viewer lets the attribution service know who they are and what they do. */
export function mayMeasure() {
  const state = store.getState()
  return isConsentKnown(state) && canInitializeAdjust(state)
}
