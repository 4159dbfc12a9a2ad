import { OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import { startAppListening } from '@/state/store'
import { readConsent, type TrackingService } from './mayTrack'

interface Switchable {
  /** Can be called before the service has started. */
  setTrackingEnabled(enabled: boolean): void
}

/** Enables or disables tracking in each outside service whenever the viewer's decision changes, also in another tab. */
export function registerTrackingServices(services: Record<TrackingService, Switchable>) {
  for (const name of Object.keys(services) as TrackingService[]) {
    startAppListening({
      predicate: (_, state, before) => readConsent(name, state) !== readConsent(name, before),
      effect: (_, { getState }) => {
        const consent = readConsent(name, getState())
        // After a sign-out, the services keep their settings until the app has asked for consent again.
        if (consent !== undefined) services[name].setTrackingEnabled(consent === OneTrustConsentStatus.GIVEN)
      },
    })
  }
}
