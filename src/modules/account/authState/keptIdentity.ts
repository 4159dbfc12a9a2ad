import { INVALID, nullable, object, optional, type Reader, string } from '@/contract/readers'
import { identityRestored, setUser, type ViewerIdentity, viewerChanged } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { startAppListening, store } from '@/state/store'

const readIdentity: Reader<ViewerIdentity> = object({
  userId: string,
  email: nullable(string),
  photoURL: nullable(string),
  displayName: optional(string),
})

/** One after another: a viewer's identity must not be stored over that of the next one. */
let writing = Promise.resolve()
function write(act: () => Promise<void>) {
  writing = writing.then(act)
}

startAppListening({
  actionCreator: setUser,
  effect: ({ payload: { userId, email, photoURL, displayName, providerData } }) => {
    if (providerData.length === 0) return
    const providers = providerData.map(({ providerId }) => providerId)
    localStorage.save('viewerProviders', providers)
    const identity: ViewerIdentity = { userId, email, photoURL, displayName }
    write(() => secureStorage.save('viewerIdentity', JSON.stringify(identity)))
  },
})

startAppListening({
  actionCreator: viewerChanged,
  effect: () => {
    localStorage.remove('viewerProviders')
    write(() => secureStorage.remove('viewerIdentity'))
  },
})

/** Tells who the viewer was in the last run. That they have an account at all, the store knows from the first frame on. */
export async function restoreIdentity() {
  if (store.getState().user.providerData.length === 0) return
  try {
    const identity = readIdentity(JSON.parse((await secureStorage.get('viewerIdentity')) ?? ''))
    if (identity !== INVALID) store.dispatch(identityRestored(identity))
  } catch {
    // The provider will tell.
  }
}
