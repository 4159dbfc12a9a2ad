import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { reportSignInError } from './customToken'
import { pause } from './pause'

const PAUSES_BETWEEN_LOOKUPS_MS = [1000, 2000]

/**
 * Asks the service which user this device had. A service that is down for a moment must not cost a viewer
 * their account, so only a clear answer ends the tries early.
 */
async function lookUpDevice(deviceId: string) {
  for (const pauseMs of [...PAUSES_BETWEEN_LOOKUPS_MS, undefined]) {
    try {
      const answer = await api.v1.user.getUserFromDevice.query({ query: { deviceId } })
      if (answer.status === 200) return answer.body
      if (answer.status < 500) return undefined
    } catch (error) {
      if (pauseMs === undefined) reportSignInError(error, 'failed to retrieve backup user ID')
    }
    if (pauseMs !== undefined) await pause(pauseMs)
  }
  return undefined
}

export async function retrieveBackupUserId() {
  const [backupUserId, projectId] = await Promise.all([
    secureStorage.get('userId'),
    secureStorage.get('firebaseProjectId'),
  ])
  if (isIos && projectId !== FIREBASE_PROJECT_ID) return undefined
  if (backupUserId) {
    trackInfo('auth-backup_user_id-retrieved', { backupUserId })
    return backupUserId
  }
  const { deviceId } = cachedDeviceInfo
  if (!deviceId) {
    trackInfo('auth-device_id_not_available', { backupUserId })
    return undefined
  }
  const known = await lookUpDevice(deviceId)
  if (!known || (known.firebaseProjectId && known.firebaseProjectId !== FIREBASE_PROJECT_ID)) return undefined
  trackInfo('auth-backup_user_id_from_backend-retrieved', known)
  if (known.didCompleteOnboarding) store.dispatch(setOnboardingFinished())
  return known.userId
}
