import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { getViewerId } from '@/client/requestingViewer'
import { api } from '@/client/serviceClient'
import { refreshTimezoneOffset } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'

/**
 * Sends the device's time zone offset to the service if it has changed, or if it was not sent for this viewer yet. If
 * the request fails, the next call sends it again.
 */
export async function updateUserDeviceTimezone() {
  const timezoneOffset = getCurrentTimezoneOffset()
  const { persistedLocalData } = store.getState()
  if (persistedLocalData.isTimezoneSent && persistedLocalData.timezoneOffset === timezoneOffset) return
  const request = api.v1.user.updateTimezoneOffset.mutate({
    query: { userId: getViewerId() },
    body: { timezoneOffset, deviceId: cachedDeviceInfo.deviceId },
  })
  const response = await request.catch(() => undefined)
  if (response?.status === 200) store.dispatch(refreshTimezoneOffset())
}
