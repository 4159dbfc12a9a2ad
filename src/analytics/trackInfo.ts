import { getDeviceUIOrientation } from '@/state/platformFacts'
import { trackingService } from './trackingService'

/** Tracks an event, whose name has the form "unlock_episode-started". */
export function trackInfo(name: string, payload?: object) {
  trackingService.info(name, { ...payload, deviceUIOrientation: getDeviceUIOrientation() })
}
