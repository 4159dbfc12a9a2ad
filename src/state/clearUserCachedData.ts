import { claimStorage, releaseStorage } from './dataOwner'
import { reportError } from './reportError'
import { keptValues, storageInstance } from './storage/localStorage'
import { queryCacheStoragePersister } from './storage/queryCacheStoragePersister'
import { storePersistor } from './store'

/** Removes everything but `keptValues` from the storage, and then writes the current state of the store again. */
export function handleClearUserCachedData() {
  // Do this first, so that other tabs of the previous viewer stop writing.
  releaseStorage()
  try {
    queryCacheStoragePersister.removeClient()
    for (const key of storageInstance.getAllKeys()) if (!(key in keptValues)) storageInstance.remove(key)
    claimStorage()
  } catch (error) {
    reportError({ name: 'ViewerChangeError', error })
  }
  storePersistor.writeAll()
}
