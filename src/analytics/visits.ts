import { randomUUID } from '@/platform/device/randomUUID'
import { setVisitId } from '@/state/slices/persistedLocalDataSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { startAppListening, store } from '@/state/store'
import { createVisitEvent } from './events'
import { trackInfo } from './trackInfo'
import { trackingService } from './trackingService'

/** Serves the run even where it can't be saved, and every start-up step of it alike. */
let newVisitorId: string | undefined

async function resolveVisitorId() {
  const savedId = await secureStorage.get('visitorId')
  if (savedId) return savedId
  newVisitorId ??= randomUUID()
  void secureStorage.save('visitorId', newVisitorId)
  return newVisitorId
}

/** The device's visitor, the same for as long as the secure store keeps it, and a new visit. */
export const resolveVisitorInfo = async () => ({
  visitorId: await resolveVisitorId(),
  visitId: randomUUID(),
})

let hasVisit = false

export function sendVisitEvent() {
  hasVisit = true
  trackingService.trackEvent(createVisitEvent())
}

// What happens from now on waits for the next viewer's id instead of going out under the last one's.
startAppListening({
  actionCreator: viewerChanged,
  effect: () => void trackingService.setMetadata({ userId: undefined }),
})

/** For the return to the app. The start still counts its own where a push has begun it long ago. */
export function registerNewVisit() {
  if (!hasVisit) return
  const visitId = randomUUID()
  store.dispatch(setVisitId(visitId))
  trackingService.setMetadata({ visitId })
  trackInfo('visit_id-registered_new', { newVisitId: visitId })
  sendVisitEvent()
}
