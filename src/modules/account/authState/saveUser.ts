import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import type { SignInUser } from '@/platform/signIn'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { reportSignInError } from './customToken'

/** Binds this device to its user, who can be found again by it after a reinstall. */
export async function saveUserDeviceData(userId: string) {
  if (!cachedDeviceInfo.deviceId) {
    trackInfo('auth-device_id_not_available', { backupUserId: userId })
    return
  }
  const { deviceId, deviceModel, deviceType, osName, osVersion, appVersion } =
    cachedDeviceInfo.getDeviceInfo()
  try {
    await api.v3.user.saveUserDevice.mutate({
      body: {
        deviceId,
        deviceModel,
        deviceType,
        osName,
        osVersion,
        appVersion,
        firebaseProjectId: FIREBASE_PROJECT_ID,
        platform: isIos ? 'ios' : 'android',
      },
    })
  } catch (error) {
    reportSignInError(error, 'failed to save user device')
  }
}

export async function saveUserMetadata({ creationTime, lastSignInTime }: SignInUser['metadata']) {
  try {
    await api.v3.user.saveMetadata.mutate({ body: { creationTime, lastSignInTime } })
  } catch (error) {
    reportSignInError(error, 'failed to save user metadata')
  }
}
