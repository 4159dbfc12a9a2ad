import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { retryQueue } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { IterableProfile } from '@/contract/records/iterable'
import { iterableInitializer } from './iterableInitializer'

/** These requests are never retried, so they aren't sent during an outage, when they would fail anyway. */
const canSend = () => iterableInitializer.getIsTrackingActive() && !retryQueue.isOutage

/** Updates fields of the viewer's CRM profile. Reports errors instead of rejecting. */
export async function updateUserProfile(dataFields: Partial<IterableProfile>) {
  if (!canSend()) return
  try {
    await api.v2.iterableWrapper.pushUpdateUserData.mutate({ body: { dataFields } })
  } catch (error) {
    sendErrorToSentry({ name: 'IterableWrapperUpdateUserProfileError', error })
  }
}

/** Sends an event to the CRM. Reports errors instead of rejecting. */
export async function sendEvent(event: { eventName: string; dataFields?: Record<string, unknown> }) {
  if (!canSend()) return
  try {
    await api.v1.iterableWrapper.pushTrackEvent.mutate({ body: event })
  } catch (error) {
    sendErrorToSentry({ name: 'IterableWrapperTrackEventError', error })
  }
}
