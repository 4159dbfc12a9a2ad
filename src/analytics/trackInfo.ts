import { getDeviceUIOrientation } from '@/state/platformFacts'
import { trackingService } from './trackingService'

/** Tracks what happened, under a name such as "unlock_episode-started", together with the facts of it. */
export function trackInfo(name: string, payload?: object) {
  trackingService.info(name, { ...payload, deviceUIOrientation: getDeviceUIOrientation() })
}
