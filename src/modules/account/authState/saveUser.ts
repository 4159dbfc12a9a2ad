import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import type { SignInUser } from '@/platform/signIn/signIn'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { reportSignInError } from './customToken'

/** Whose device this is to the service's knowledge. */
let savedFor: string | undefined

/** Rejects if a retry may succeed. */
async function saveDevice(userId: string) {
  const { deviceId, deviceModel, deviceType, osName, osVersion, appVersion } =
    cachedDeviceInfo.getDeviceInfo()
  const { status }: { status: number } = await api.v3.user.saveUserDevice.mutate({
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
    timeoutMs: STARTUP_TIMEOUT_MS,
  })
  if (status === 201) savedFor = userId
  else if (isTemporaryFailure({ status })) throw new Error(`Saving the device got status ${status}`)
}

/** Binds this device to its user, who can be found again by it after a reinstall. Asks until that is answered. */
export async function saveUserDeviceData(userId: string) {
  if (!cachedDeviceInfo.deviceId) {
    trackInfo('auth-device_id_not_available', { backupUserId: userId })
    return
  }
  let isTold = false
  const attempt = async () => {
    try {
      await saveDevice(userId)
      return 'saved'
    } catch (error) {
      if (!isTold) reportSignInError(error, 'failed to save user device')
      isTold = true
      return 'unreachable'
    }
  }
  await retryWhileUnreachable(attempt, () => savedFor === userId || signIn.currentUser()?.uid !== userId)
}

/**
 * For a login: what an anonymous viewer has follows them only from a device that the service knows as theirs, and
 * afterwards nobody can tell it any more. Rejects when the service can't be asked.
 */
export async function ensureDeviceIsSaved() {
  const user = signIn.currentUser()
  const isAnonymous = user?.providerData.length === 0
  if (!isAnonymous || savedFor === user.uid || !cachedDeviceInfo.deviceId) return
  try {
    await saveDevice(user.uid)
  } catch (cause) {
    throw Object.assign(new Error('The device is not saved yet', { cause }), {
      code: 'auth/network-request-failed',
    })
  }
}

export async function saveUserMetadata({ creationTime, lastSignInTime }: SignInUser['metadata']) {
  try {
    await api.v3.user.saveMetadata.mutate({ body: { creationTime, lastSignInTime } })
  } catch (error) {
    reportSignInError(error, 'failed to save user metadata')
  }
}
