import { randomUUID } from '@/platform/device/randomUUID'
import { setVisitId } from '@/state/slices/persistedLocalDataSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { startAppListening, store } from '@/state/store'
import { createVisitEvent } from './events'
import { trackInfo } from './trackInfo'
import { trackingService } from './trackingService'

/** A new visitor id is also kept in memory, in case the storage fails or two callers need the id at the same time. */
let newVisitorId: string | undefined

async function resolveVisitorId() {
  const savedId = await secureStorage.get('visitorId')
  if (savedId) return savedId
  newVisitorId ??= randomUUID()
  void secureStorage.save('visitorId', newVisitorId)
  return newVisitorId
}

/** Returns a new visit id, and the visitor id that is stored on this device. */
export const resolveVisitorInfo = async () => ({
  visitorId: await resolveVisitorId(),
  visitId: randomUUID(),
})

let hasVisit = false

export function sendVisitEvent() {
  hasVisit = true
  trackingService.trackEvent(createVisitEvent())
}

/** Removes the previous viewer's id from the metadata. Events are then queued until the next viewer is known. */
export function registerTrackingListeners() {
  startAppListening({
    actionCreator: viewerChanged,
    effect: () => void trackingService.setMetadata({ userId: undefined }),
  })
}

/** Called when the app returns to the foreground. Has no effect until the launch has sent the first visit. */
export function registerNewVisit() {
  if (!hasVisit) return
  const visitId = randomUUID()
  store.dispatch(setVisitId(visitId))
  trackingService.setMetadata({ visitId })
  trackInfo('visit_id-registered_new', { newVisitId: visitId })
  sendVisitEvent()
}
