import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { pauseRequests, resumeRequests } from '@/client/requestingViewer'
import { retryWhileUnreachable } from '@/client/retry'
import { signIn } from '@/client/signIn'
import { changeViewer } from '@/client/viewerChange'
import { setErrorServiceUser } from '@/platform/services/errorService'
import type { SignInUser } from '@/platform/signIn/signIn'
import { runtimeEnvVariables } from '@/state/configuration'
import { getDataOwnerId } from '@/state/dataOwner'
import { FIREBASE_PROJECT_ID } from '@/state/platformFacts'
import { setIsFirstInstall, setUser } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { resumePendingTransfers } from '../transferAnonymousData'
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
  // Remove this only after the sign-in has succeeded. Otherwise the next launch could restore the previous user.
  localStorage.remove('bypassBackupUserId')
  return 'signedIn'
}

async function getUserIdChosenByTester() {
  const stored = await secureStorage.get('userIdManuallyChangedTo')
  return store.getState().persistedLocalData.userIdManuallyChangedTo || stored
}

async function storeUser(user: SignInUser) {
  void secureStorage.save('userId', user.uid)
  void secureStorage.save('firebaseProjectId', FIREBASE_PROJECT_ID)
  setErrorServiceUser({ id: user.uid })
  trackInfo('auth-user_id-resolved', { userId: user.uid })
  const record = await extractUserFromFirebaseUser(user)
  // Another user may have signed in while the token was loading.
  if (signIn.currentUser()?.uid !== user.uid) return
  const isReturning = user.uid === getDataOwnerId()
  if (!isReturning) changeViewer(user.uid)
  store.dispatch(setUser(record))
  resumeRequests()
  const { language } = store.getState().persistedLocalData
  void queryClient.invalidateQueries({ queryKey: queryKeys.reward.getRewards(user.uid, language).queryKey })
  void saveUserDeviceData(user.uid)
  void saveUserMetadata(user.metadata)
  // Retry transfers that failed in earlier launches. After a login, `handleLoginSideEffects` requests the transfer.
  if (isReturning) void resumePendingTransfers()
}

interface Report {
  /** True if the sign-in provider has reported another user in the meantime. */
  isOutdated: () => boolean
}

/** Signs in as the previous user of this device, or as a new one if there is none. */
async function signInPreviousOrNewUser({ isOutdated }: Report) {
  if (!localStorage.get('bypassBackupUserId')) {
    // Retry until the service responds, because a new user would not have the previous user's data.
    const outcome = await retryWhileUnreachable(signInAsBackupUser, isOutdated)
    if (outcome !== 'refused') return
  }
  if (isOutdated()) return
  store.dispatch(setIsFirstInstall(true))
  trackInfo('auth-signed_in-new_user')
  await retryWhileUnreachable(signInAnonymously, isOutdated)
}

/**
 * Called with each user that the sign-in provider reports, or null if no user is signed in. Stores this user, or signs
 * in another one, whom the provider then reports as well.
 */
export async function handleAuthState(user: SignInUser | null, report: Report) {
  if (!user) pauseRequests()
  await cachedDeviceInfo.init()

  // Automated tests begin with a new user after each installation.
  if (runtimeEnvVariables.isGptDriver && localStorage.get('isFreshInstallPersisted') !== false) {
    localStorage.save('isFreshInstallPersisted', false)
    if (user) await signIn.signOut()
    await retryWhileUnreachable(signInAnonymously, () => false)
    return
  }

  const chosenId = await getUserIdChosenByTester()
  if (chosenId && chosenId !== user?.uid && (await logInWithCustomToken({ userId: chosenId }))) return

  if (user) await storeUser(user)
  else await signInPreviousOrNewUser(report)
}
