import { browserLocalPersistence, type Persistence } from 'firebase/auth'

interface BrowserPersistence extends Persistence {
  _set(key: string, value: object): Promise<void>
  _remove(key: string): Promise<void>
}

// The SDK hands its storage out as a class, which its types don't say.
const BrowserLocalPersistence = browserLocalPersistence as unknown as new () => BrowserPersistence

const goOn = () => {
  // Without a place to keep them, the viewer is signed in for as long as the page lives.
}

/** A sign-in counts although the browser refuses to keep it: each further try would make another account. */
class PatientPersistence extends BrowserLocalPersistence {
  override _set = (key: string, value: object) => super._set(key, value).catch(goOn)
  override _remove = (key: string) => super._remove(key).catch(goOn)
}

export const signInStorage = PatientPersistence as unknown as Persistence
