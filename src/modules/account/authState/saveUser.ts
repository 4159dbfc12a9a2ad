import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import type { SignInUser } from '@/platform/signIn/signIn'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { reportSignInError } from './customToken'

/** The user id that the service last stored for this device. */
let savedUserId: string | undefined

/** Rejects if a retry may succeed. */
async function saveDevice(userId: string): Promise<'saved' | 'refused'> {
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
  if (isTemporaryFailure({ status })) throw new Error(`Saving the device got status ${status}`)
  if (status !== 201) return 'refused'
  savedUserId = userId
  return 'saved'
}

/**
 * Saves in the main service which user this device belongs to, so that a reinstalled app can sign in as the same user.
 * Retries until the service responds.
 */
export async function saveUserDeviceData(userId: string) {
  if (!cachedDeviceInfo.deviceId) {
    trackInfo('auth-device_id_not_available', { backupUserId: userId })
    return
  }
  let isReported = false
  const attempt = async () => {
    try {
      return await saveDevice(userId)
    } catch (error) {
      if (!isReported) reportSignInError(error, 'failed to save user device')
      isReported = true
      return 'unreachable'
    }
  }
  await retryWhileUnreachable(attempt, () => savedUserId === userId || signIn.currentUser()?.uid !== userId)
}

/**
 * Call this before a login, because the service only transfers an anonymous viewer's data if their device is saved.
 * Rejects if the service doesn't respond.
 */
export async function ensureDeviceIsSaved() {
  const user = signIn.currentUser()
  const isAnonymous = user?.providerData.length === 0
  if (!isAnonymous || savedUserId === user.uid || !cachedDeviceInfo.deviceId) return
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
