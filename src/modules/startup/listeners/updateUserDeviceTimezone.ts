import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { refreshTimezoneOffset } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'

/**
 * Sends the device's time zone offset to the service if it has changed. If the request fails, the next call sends it
 * again.
 */
export async function updateUserDeviceTimezone() {
  const timezoneOffset = getCurrentTimezoneOffset()
  if (store.getState().persistedLocalData.timezoneOffset === timezoneOffset) return
  const { status } = await api.v1.user.updateTimezoneOffset.mutate({
    query: { userId: signIn.currentUser()?.uid ?? '' },
    body: { timezoneOffset, deviceId: cachedDeviceInfo.deviceId },
  })
  if (status === 200) store.dispatch(refreshTimezoneOffset())
}
