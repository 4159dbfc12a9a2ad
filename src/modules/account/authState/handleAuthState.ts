import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { queryKeys } from '@/client/queryKeys'
import { pauseRequests, resumeRequests } from '@/client/requestGate'
import { retryWhileUnreachable } from '@/client/retry'
import { queryClient } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { handleViewerChange } from '@/client/viewerChange'
import { setErrorServiceUser } from '@/platform/services/errorService'
import type { SignInUser } from '@/platform/signIn/signIn'
import { runtimeEnvVariables } from '@/state/configuration'
import { getDataOwnerId } from '@/state/dataOwner'
import { FIREBASE_PROJECT_ID } from '@/state/platformFacts'
import { setIsFirstInstall, setUser } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { fetchBelongings } from '../belongings'
import { signInAsBackupUser } from './backupUser'
import { logInWithCustomToken } from './customToken'
import { extractUserFromFirebaseUser } from './extractUserFromFirebaseUser'
import { saveUserDeviceData, saveUserMetadata } from './saveUser'

async function signInAnonymously() {
  try {
    await signIn.signInAnonymously()
  } catch {
    return 'unreachable'
  }
  // Only now: a start in between must still know that the last user had signed out.
  localStorage.remove('bypassBackupUserId')
  return 'signedIn'
}

async function findManualTarget() {
  const stored = await secureStorage.get('userIdManuallyChangedTo')
  return store.getState().persistedLocalData.userIdManuallyChangedTo || stored
}

async function recordUser(user: SignInUser) {
  void secureStorage.save('userId', user.uid)
  void secureStorage.save('firebaseProjectId', FIREBASE_PROJECT_ID)
  setErrorServiceUser({ id: user.uid })
  trackInfo('auth-user_id-resolved', { userId: user.uid })
  const record = await extractUserFromFirebaseUser(user)
  // The token may have taken its time, and another user may have come in between.
  if (signIn.currentUser()?.uid !== user.uid) return
  const isReturning = user.uid === getDataOwnerId()
  if (!isReturning) await handleViewerChange(user.uid)
  store.dispatch(setUser(record))
  resumeRequests()
  const { language } = store.getState().persistedLocalData
  void queryClient.invalidateQueries({ queryKey: queryKeys.reward.getRewards(user.uid, language).queryKey })
  void saveUserDeviceData(user.uid)
  void saveUserMetadata(user.metadata)
  // A login takes care of them by itself.
  if (isReturning) void fetchBelongings()
}

/**
 * Answers one report of the identity provider: records its user, or starts a sign-in whose own report follows.
 * `isOvertaken` tells that a newer report has come.
 */
export async function handleAuthState(
  user: SignInUser | null,
  { isOvertaken }: { isOvertaken: () => boolean },
) {
  if (!user) pauseRequests()
  await cachedDeviceInfo.init()

  if (runtimeEnvVariables.isGptDriver && localStorage.get('isFreshInstallPersisted') !== false) {
    localStorage.save('isFreshInstallPersisted', false)
    if (user) await signIn.signOut()
    await retryWhileUnreachable(signInAnonymously, () => false)
    return
  }

  const target = await findManualTarget()
  if (target && target !== user?.uid && (await logInWithCustomToken({ userId: target }))) return

  if (user) return recordUser(user)

  // Without a user the app can't start, and a wrong one would cost the old account: somebody must answer.
  if (!localStorage.get('bypassBackupUserId')) {
    const outcome = await retryWhileUnreachable(signInAsBackupUser, isOvertaken)
    if (outcome !== 'refused') return
  }
  if (isOvertaken()) return
  store.dispatch(setIsFirstInstall(true))
  trackInfo('auth-signed_in-new_user')
  await retryWhileUnreachable(signInAnonymously, isOvertaken)
}
