import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { handleViewerChange } from '@/client/viewerChange'
import { iterableInitializer, sendEvent } from '@/modules/crm'
import { sendMissedProgress } from '@/modules/series'
import { forgetLinkServiceIdentity } from '@/platform/links/linkService'
import { forgetLaunchTap } from '@/platform/pushes/notifications'
import { clearStore, signUserOut } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

/** Rejects with nothing lost when the provider refuses; otherwise the device forgets its viewer. */
async function leave({ resetOnboarding = false } = {}) {
  // The handler of the provider's reports is to make a new viewer, and may hear of it before we do.
  localStorage.save('bypassBackupUserId', true)
  const outcome = await store.dispatch(signUserOut(signIn.signOut))
  if (signUserOut.rejected.match(outcome)) {
    localStorage.remove('bypassBackupUserId')
    throw (outcome.payload as { error: unknown }).error
  }
  if (!resetOnboarding) localStorage.save('shouldFinalizeOnboardingForNewUser', true)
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
  await sendMissedProgress()
  const { deviceId } = cachedDeviceInfo
  if (deviceId) {
    await api.v3.user.signOutUserDevice.mutate({ body: { deviceId } }).catch((cause) => {
      throw new Error(i18n.t('profile:auth/network-request-failed'), { cause })
    })
  }
  await leave({ resetOnboarding })
}

/** Rejects, with the viewer still signed in, unless the account is gone. */
export async function deleteAccount() {
  const answer = await api.v3.user.requestDeletion.mutate().catch(() => undefined)
  // The service may have done its work, and only its answer was lost.
  if (answer?.status !== 200 && !(await signIn.signOutIfAccountIsGone())) {
    throw new Error(i18n.t(answer ? 'errors:something_went_wrong' : 'profile:auth/network-request-failed'))
  }
  // The devices went with the account: there is nobody left whom the service could sign out.
  await leave()
}
