import { localStorage } from '@/state/storage/localStorage'
import { adjustService } from './adjustService'

/**
 * Asks for permission to track the viewer across apps (App Tracking Transparency), unless they have answered before.
 */
export async function requestATT() {
  if (!localStorage.get('didRequestATT')) await adjustService.requestAppTrackingAuthorization()
}
