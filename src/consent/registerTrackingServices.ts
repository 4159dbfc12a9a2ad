import { startAppListening } from '@/state/store'
import { readTrackingSetting, type TrackingService } from './mayTrack'

interface Switchable {
  /** Can be called before the service has started. */
  setTrackingEnabled(enabled: boolean): void
}

/** Enables or disables tracking in each outside service whenever the viewer's decision changes, also in another tab. */
export function registerTrackingServices(services: Record<TrackingService, Switchable>) {
  for (const name of Object.keys(services) as TrackingService[]) {
    startAppListening({
      predicate: (_, state, before) => readTrackingSetting(name, state) !== readTrackingSetting(name, before),
      effect: (_, { getState }) => {
        const isEnabled = readTrackingSetting(name, getState())
        if (isEnabled !== undefined) services[name].setTrackingEnabled(isEnabled)
      },
    })
  }
}
