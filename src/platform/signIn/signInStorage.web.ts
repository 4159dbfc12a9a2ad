import { browserLocalPersistence, type Persistence } from 'firebase/auth'

interface BrowserPersistence extends Persistence {
  _set(key: string, value: object): Promise<void>
  _remove(key: string): Promise<void>
}

// `browserLocalPersistence` is a class, although its type in the SDK says otherwise.
const BrowserLocalPersistence = browserLocalPersistence as unknown as new () => BrowserPersistence

const ignore = () => {
  // If nothing can be stored, the viewer only stays signed in until the page is closed.
}

/** Ignores storage errors. They would make the sign-in fail, and each retry would create an anonymous account. */
class TolerantPersistence extends BrowserLocalPersistence {
  override _set = (key: string, value: object) => super._set(key, value).catch(ignore)
  override _remove = (key: string) => super._remove(key).catch(ignore)
}

export const signInStorage = TolerantPersistence as unknown as Persistence
