import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { getViewerId } from '@/client/requestingViewer'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import { refreshTimezoneOffset } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'

async function sendTimezone() {
  const timezoneOffset = getCurrentTimezoneOffset()
  const { persistedLocalData } = store.getState()
  if (persistedLocalData.isTimezoneSent && persistedLocalData.timezoneOffset === timezoneOffset) return 'done'
  const request = api.v1.user.updateTimezoneOffset.mutate({
    query: { userId: getViewerId() },
    body: { timezoneOffset, deviceId: cachedDeviceInfo.deviceId },
  })
  const response = await request.catch(() => undefined)
  if (!response || isTemporaryFailure(response)) return 'unreachable'
  if (response.status === 200) store.dispatch(refreshTimezoneOffset())
  return 'done'
}

const MAX_ATTEMPTS = 6

let latestCall: symbol | undefined

/**
 * Sends the device's time zone offset to the service if it has changed, or if it was not sent for this viewer yet.
 * Gives up after some attempts. A later call replaces this one.
 */
export async function updateUserDeviceTimezone() {
  const call = Symbol()
  latestCall = call
  let attempts = 0
  const attempt = async () => {
    attempts += 1
    return attempts > MAX_ATTEMPTS ? 'cancelled' : sendTimezone()
  }
  await retryWhileUnreachable(attempt, () => latestCall !== call)
}
