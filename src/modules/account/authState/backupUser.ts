import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { type Refusal, reportSignInError, signInAs } from './customToken'

async function fetchUserOfDevice(deviceId: string) {
  try {
    const response = await api.v1.user.getUserFromDevice.query({
      query: { deviceId },
      timeoutMs: STARTUP_TIMEOUT_MS,
    })
    if (response.status === 200 && response.body.userId) return response.body
    return response.status === 404 ? 'refused' : 'unreachable'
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
  const deviceUser = await fetchUserOfDevice(deviceId)
  if (typeof deviceUser === 'string') return deviceUser
  if (deviceUser.firebaseProjectId && deviceUser.firebaseProjectId !== FIREBASE_PROJECT_ID) return 'refused'
  trackInfo('auth-backup_user_id_from_backend-retrieved', deviceUser)
  if (deviceUser.didCompleteOnboarding) store.dispatch(setOnboardingFinished())
  return deviceUser
}

/** Signs in as this device's previous user, whose session was lost, for example after a reinstall. */
export async function signInAsBackupUser() {
  const backup = await retrieveBackupUserId()
  if (typeof backup === 'string') return backup
  trackInfo('auth-found_backup_user_id', { backupUserId: backup.userId })
  return signInAs(backup.userId)
}
