import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { type Refusal, reportSignInError, tryCustomToken } from './customToken'

/** Asks the service which user this device had. */
async function lookUpDevice(deviceId: string) {
  try {
    const answer = await api.v1.user.getUserFromDevice.query({
      query: { deviceId },
      timeoutMs: STARTUP_TIMEOUT_MS,
    })
    if (answer.status === 200 && answer.body.userId) return answer.body
    return answer.status === 404 ? 'refused' : 'unreachable'
  } catch (error) {
    reportSignInError(error, 'failed to retrieve backup user ID')
    return 'unreachable'
  }
}

async function retrieveBackupUserId(): Promise<{ userId: string } | Refusal> {
  const [backupUserId, projectId] = await Promise.all([
    secureStorage.get('userId'),
    secureStorage.get('firebaseProjectId'),
  ])
  if (isIos && projectId !== FIREBASE_PROJECT_ID) return 'refused'
  if (backupUserId) {
    trackInfo('auth-backup_user_id-retrieved', { backupUserId })
    return { userId: backupUserId }
  }
  const { deviceId } = cachedDeviceInfo
  if (!deviceId) {
    trackInfo('auth-device_id_not_available', { backupUserId })
    return 'refused'
  }
  const known = await lookUpDevice(deviceId)
  if (typeof known === 'string') return known
  if (known.firebaseProjectId && known.firebaseProjectId !== FIREBASE_PROJECT_ID) return 'refused'
  trackInfo('auth-backup_user_id_from_backend-retrieved', known)
  if (known.didCompleteOnboarding) store.dispatch(setOnboardingFinished())
  return known
}

/** Signs in as the user whom this device had before its stored sign-in was lost. */
export async function signInAsBackupUser() {
  const backup = await retrieveBackupUserId()
  if (typeof backup === 'string') return backup
  trackInfo('auth-found_backup_user_id', { backupUserId: backup.userId })
  return tryCustomToken(backup.userId)
}
