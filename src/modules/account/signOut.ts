import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { changeViewer } from '@/client/viewerChange'
import { iterableInitializer, sendEvent } from '@/modules/crm'
import { flushProgress } from '@/modules/series'
import { forgetLinkServiceIdentity } from '@/platform/links/linkService'
import { forgetLaunchTap } from '@/platform/pushes/notifications'
import { forgetViewerParameters } from '@/platform/services/attribution'
import { clearStore, signUserOut } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

/** Rejects and changes nothing if the sign-in provider fails. */
async function signOutOfProvider() {
  // Set before the sign-out, so that `handleAuthState` creates a new viewer instead of restoring this one.
  localStorage.save('bypassBackupUserId', true)
  const outcome = await store.dispatch(signUserOut(signIn.signOut))
  if (signUserOut.fulfilled.match(outcome)) return
  localStorage.remove('bypassBackupUserId')
  throw (outcome.payload as { error: unknown }).error
}

/** Signs the viewer out and clears their data on this device. */
async function endSession({ resetOnboarding = false } = {}) {
  await signOutOfProvider()
  if (!resetOnboarding) localStorage.save('shouldFinalizeOnboardingForNewUser', true)
  iterableInitializer.disableDevice()
  for (const clear of [forgetLinkServiceIdentity, forgetViewerParameters, forgetLaunchTap]) {
    try {
      clear()
    } catch {
      // Ignore the error, because the viewer is already signed out.
    }
  }
  store.dispatch(clearStore())
  changeViewer('')
}

/**
 * Signs the viewer out. Rejects, and leaves them signed in, if the main service doesn't respond or the sign-in provider
 * fails. An error status of the main service is ignored.
 */
export async function handleSignOut({ resetOnboarding = false } = {}) {
  void sendEvent({ eventName: 'loggedOut' })
  await flushProgress()
  const { deviceId } = cachedDeviceInfo
  if (deviceId) {
    await api.v3.user.signOutUserDevice.mutate({ body: { deviceId } }).catch((cause) => {
      throw new Error(i18n.t('profile:auth/network-request-failed'), { cause })
    })
  }
  await endSession({ resetOnboarding })
}

/** Rejects, and leaves the viewer signed in, if the account wasn't deleted. */
export async function deleteAccount() {
  const response = await api.v3.user.requestDeletion.mutate().catch(() => undefined)
  // If there was no response, the account may have been deleted anyway, so ask the sign-in provider.
  if (response?.status !== 200 && !(await signIn.signOutIfAccountIsGone())) {
    throw new Error(i18n.t(response ? 'errors:something_went_wrong' : 'profile:auth/network-request-failed'))
  }
  // The service has also deleted its records of the account's devices, so there is no device to sign out.
  await endSession()
}
