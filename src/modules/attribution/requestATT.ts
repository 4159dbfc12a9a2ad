import { localStorage } from '@/state/storage/localStorage'
import { adjustService } from './adjustService'

/** Whether the viewer may be followed across apps: asked until there is an answer. */
export async function requestATT() {
  if (!localStorage.get('didRequestATT')) await adjustService.requestAppTrackingAuthorization()
}
