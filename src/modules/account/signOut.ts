import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { handleViewerChange } from '@/client/viewerChange'
import { iterableInitializer, sendEvent } from '@/modules/crm'
import { forgetLinkServiceIdentity } from '@/platform/linkService'
import { forgetLaunchTap } from '@/platform/notifications'
import { clearStore, signUserOut } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

/** The next viewer is to be a new one, whom the handler of the provider's reports makes. */
function expectNewViewer({ resetOnboarding }: { resetOnboarding: boolean }) {
  localStorage.save('bypassBackupUserId', true)
  if (!resetOnboarding) localStorage.save('shouldFinalizeOnboardingForNewUser', true)
}

/** Rejects with nothing lost when the provider refuses; otherwise the device forgets its viewer. */
async function leave() {
  const outcome = await store.dispatch(signUserOut(signIn.signOut))
  if (signUserOut.rejected.match(outcome)) throw (outcome.payload as { error: unknown }).error
  iterableInitializer.disableDevice()
  for (const forget of [forgetLinkServiceIdentity, forgetLaunchTap]) {
    try {
      forget()
    } catch {
      // The viewer is signed out all the same.
    }
  }
  store.dispatch(clearStore())
  await handleViewerChange('')
}

/**
 * Rejects, with the viewer still signed in, when the service doesn't answer or the provider refuses. Any answer of
 * the service will do.
 */
export async function handleSignOut({ resetOnboarding = false } = {}) {
  void sendEvent({ eventName: 'loggedOut' })
  expectNewViewer({ resetOnboarding })
  const { deviceId } = cachedDeviceInfo
  if (deviceId) await api.v3.user.signOutUserDevice.mutate({ body: { deviceId } })
  await leave()
}

/** Rejects, with the viewer still signed in, unless the service has taken the request. */
export async function deleteAccount() {
  const { status } = await api.v3.user.requestDeletion.mutate()
  if (status !== 200) throw new Error(i18n.t('errors:something_went_wrong'))
  // The account is gone, and its devices with it: there is nobody left whom the service could sign out.
  expectNewViewer({ resetOnboarding: false })
  await leave()
}
