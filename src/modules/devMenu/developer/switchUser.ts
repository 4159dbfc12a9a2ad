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

interface Records {
  userIdManuallyChangedTo?: string
  manuallyChangedPreviousUserId?: string
}

function recordInStore(records: Records) {
  store.dispatch(setUserIdManuallyChangedTo(records.userIdManuallyChangedTo))
  store.dispatch(setManuallyChangedPreviousUserId(records.manuallyChangedPreviousUserId))
}

/** Whom the start signs in as, and whom a tester can go back to. */
async function record(records: Records) {
  recordInStore(records)
  for (const key of ['userIdManuallyChangedTo', 'manuallyChangedPreviousUserId'] as const) {
    const userId = records[key]
    await (userId ? secureStorage.save(key, userId) : secureStorage.remove(key))
  }
}

const getUserId = () => store.getState().user.userId

/**
 * Leaves the way back to the given user, if any. False when nothing has changed, or the switch has failed on its way.
 */
async function switchUser(target: string, manuallyChangedPreviousUserId?: string) {
  const userId = getUserId()
  trackInfo(`${EVENT}-start`, { value: target, userId })
  if (!target || target === userId) return false
  trackInfo(`${EVENT}-before-custom-token`, { value: target, userId })
  const token = await getCustomToken(target)
  trackInfo(`${EVENT}-custom-token-result`, { value: target, userId })
  if (!token) return false

  const records = { userIdManuallyChangedTo: target, manuallyChangedPreviousUserId }
  try {
    // Before the sign-out, on which the handler of the provider's reports looks for the next user.
    await record(records)
    await handleSignOut()
    trackInfo(EVENT, { value: target })
    trackInfo(`${EVENT}-afterAuth`, { value: target })
    // The sign-out has reset the store.
    recordInStore(records)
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
    await record({})
    return false
  }
}

export async function changeUser(target: string) {
  if (await switchUser(target, getUserId())) devMenuOnly.navigateToRestartScreen()
}

/** The user whom the last switch has left. */
export const findPreviousUserId = async () =>
  store.getState().persistedLocalData.manuallyChangedPreviousUserId ||
  (await secureStorage.get('manuallyChangedPreviousUserId'))

export async function restoreUser() {
  const userId = getUserId()
  const previousUserId = await findPreviousUserId()
  if (!previousUserId || previousUserId === userId) return
  trackInfo('dev-menu_restore_previous_user', { userId, previousUserId })
  // Without a token nothing has changed: the way back stays open.
  if (!(await switchUser(previousUserId))) return
  // The device has its own user again, who may sign out like everybody.
  await record({})
  devMenuOnly.navigateToRestartScreen()
}
