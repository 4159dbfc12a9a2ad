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

/** Writes run one after another, so that a slow one can't overwrite the next viewer's identity. */
let lastWrite = Promise.resolve()
function write(act: () => Promise<void>) {
  lastWrite = lastWrite.then(act)
}

/** Stores the identity of each viewer who signs in with an account, and removes it when the viewer changes. */
export function registerIdentityListeners() {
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
}

/** Restores the viewer's name, email address and photo from the last launch. Anonymous viewers have none. */
export async function restoreIdentity() {
  if (store.getState().user.providerData.length === 0) return
  try {
    const identity = readIdentity(JSON.parse((await secureStorage.get('viewerIdentity')) ?? ''))
    if (identity !== INVALID) store.dispatch(identityRestored(identity))
  } catch {
    // Ignore an unreadable identity, because the sign-in provider reports it again.
  }
}
