import { getDeviceUIOrientation } from '@/state/platformFacts'
import { trackingService } from './trackingService'

/** Tracks an event with a name such as "unlock_episode-started". */
export function trackInfo(name: string, payload?: object) {
  trackingService.info(name, { ...payload, deviceUIOrientation: getDeviceUIOrientation() })
}
