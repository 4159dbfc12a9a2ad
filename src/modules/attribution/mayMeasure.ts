import { canInitializeAdjust, isConsentKnown } from '@/consent/consentServiceRequirements'
import { store } from '@/state/store'

/**
 * Whether the viewer has consented to the attribution service. Without consent, the app must not send the viewer's id
 * or events to the service.
 */
export function mayMeasure() {
  const state = store.getState()
  return isConsentKnown(state) && canInitializeAdjust(state)
}
