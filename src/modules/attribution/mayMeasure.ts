import { canInitializeAdjust, isConsentKnown } from '@/consent/consentServiceRequirements'
import { store } from '@/state/store'

/** Whether the viewer has consented to the attribution service. Only then may the app send it their id and events. */
export function mayMeasure() {
  const state = store.getState()
  return isConsentKnown(state) && canInitializeAdjust(state)
}
