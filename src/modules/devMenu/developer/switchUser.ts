import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { signIn } from '@/client/signIn'
import { getCustomToken, handleSignOut } from '@/modules/account'
import { getAdditionalUserInfo } from '@/platform/signIn/signIn'
import {
  setManuallyChangedPreviousUserId,
  setUserIdManuallyChangedTo,
} from '@/state/slices/persistedLocalDataSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { describeFailure } from '../parts/showFailure'
import { devMenuOnly } from '../restart/devMenuOnly'

const EVENT = 'dev-menu_login_in_with_custom_token'

interface UserSwitchRecord {
  userIdManuallyChangedTo?: string
  manuallyChangedPreviousUserId?: string
}

function saveToStore(record: UserSwitchRecord) {
  store.dispatch(setUserIdManuallyChangedTo(record.userIdManuallyChangedTo))
  store.dispatch(setManuallyChangedPreviousUserId(record.manuallyChangedPreviousUserId))
}

/**
 * Saves two user ids: that of the user whom the next launch signs in, and that of the previous user, to whom the tester
 * can return.
 */
async function save(record: UserSwitchRecord) {
  saveToStore(record)
  for (const key of ['userIdManuallyChangedTo', 'manuallyChangedPreviousUserId'] as const) {
    const userId = record[key]
    await (userId ? secureStorage.save(key, userId) : secureStorage.remove(key))
  }
}

const getUserId = () => store.getState().user.userId

/**
 * Signs in as the target user. If a previous user id is passed, the tester can return to that user later. Resolves to
 * false if the switch fails.
 */
async function switchUser(target: string, manuallyChangedPreviousUserId?: string) {
  const userId = getUserId()
  trackInfo(`${EVENT}-start`, { value: target, userId })
  if (!target || target === userId) return false
  trackInfo(`${EVENT}-before-custom-token`, { value: target, userId })
  const token = await getCustomToken(target)
  trackInfo(`${EVENT}-custom-token-result`, { value: target, userId })
  if (!token) return false

  const record = { userIdManuallyChangedTo: target, manuallyChangedPreviousUserId }
  try {
    // Save the ids before the sign-out. Right after it, `handleAuthState` reads the id of the user to sign in.
    await save(record)
    await handleSignOut()
    trackInfo(EVENT, { value: target })
    trackInfo(`${EVENT}-afterAuth`, { value: target })
    // The sign-out has reset the store, so save the ids there again.
    saveToStore(record)
    const credential = await signIn.signInWithCustomToken(token)
    const info = getAdditionalUserInfo(credential)
    trackInfo(`${EVENT}-result`, {
      userIdChangedTo: credential.user.uid,
      isNewUser: info?.isNewUser,
      providerId: info?.profile,
    })
    return true
  } catch (error) {
    trackInfo(`${EVENT}-errored`, { error: describeFailure(error) })
    const extra = { message: 'failed to sign with custom token - falling to switch between users' }
    sendErrorToSentry({ name: 'DevMenuChangeUserId', error, context: { extra } })
    await save({})
    return false
  }
}

export async function changeUser(target: string) {
  if (await switchUser(target, getUserId())) devMenuOnly.navigateToRestartScreen()
}

export const findPreviousUserId = async () =>
  store.getState().persistedLocalData.manuallyChangedPreviousUserId ||
  (await secureStorage.get('manuallyChangedPreviousUserId'))

export async function restoreUser() {
  const userId = getUserId()
  const previousUserId = await findPreviousUserId()
  if (!previousUserId || previousUserId === userId) return
  trackInfo('dev-menu_restore_previous_user', { userId, previousUserId })
  // If no token was issued, the previous user's id is still stored, so that the tester can try again.
  if (!(await switchUser(previousUserId))) return
  // Remove the stored ids, or this user would be signed in again after each sign-out.
  await save({})
  devMenuOnly.navigateToRestartScreen()
}
