import { appConfigVariables } from '@/state/configuration'
import { OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'

/** The CRM hears of a viewer only where the build has one and the viewer allows it. */
export function isTrackingActive() {
  if (!appConfigVariables.isIterableEnabled) return false
  const { isOneTrustEnabled, isInitialized, preferences } = store.getState().oneTrust
  return !isOneTrustEnabled || (isInitialized && preferences.functional === OneTrustConsentStatus.GIVEN)
}
