import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackingService } from '@/analytics/trackingService'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { readAdvertisingIds } from '@/platform/services/attribution'
import type { AdvertisingIds } from '@/platform/services/attribution.types'
import { setAdData } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { mayMeasure } from './mayMeasure'

export interface AdvertiserData extends AdvertisingIds {
  /** The advertising id of iOS or Android, or "unknown". */
  platformAdId: string
}

/**
 * Reads the device's advertising ids. Without the viewer's consent the result is empty, and saving it clears the ids
 * that are stored on this device.
 */
export async function readAdvertiserData(): Promise<AdvertiserData> {
  const deviceIds = mayMeasure() ? await readAdvertisingIds() : {}
  // Check again, because the SDK waits for its first response, and the viewer may have refused in the meantime.
  const ids = mayMeasure() ? deviceIds : {}
  return { ...ids, platformAdId: ids.idfa ?? ids.googleAdId ?? 'unknown' }
}

export async function saveAdvertiserData(data: AdvertiserData) {
  const { adId, platformAdId, idfa, idfv, googleAdId } = data
  store.dispatch(setAdData({ ...data, adId: adId ?? '' }))
  trackingService.setMetadata({ adid: adId, adIdfa: platformAdId, idfv, idfa, google_adid: googleAdId })
  try {
    await api.v3.user.saveUserDevice.mutate({ body: { deviceId: cachedDeviceInfo.deviceId, ...data } })
  } catch (error) {
    sendErrorToSentry({
      name: 'AdjustServicerSaveUserDeviceError',
      error,
      context: { extra: { message: 'failed to save adjust data to user device' } },
    })
  }
}
