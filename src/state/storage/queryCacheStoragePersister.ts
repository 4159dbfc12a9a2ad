import { createSyncStoragePersister } from '@tanstack/query-sync-storage-persister'
import { removeOldestQuery } from '@tanstack/react-query-persist-client'
import { storageInstance } from './localStorage'

export const queryCacheStoragePersister = createSyncStoragePersister({
  storage: {
    getItem: (key) => storageInstance.getString(key) ?? null,
    setItem: (key, text) => storageInstance.set(key, text),
    removeItem: (key) => storageInstance.remove(key),
  },
  // Where the device is full, older answers make room for newer ones.
  retry: removeOldestQuery,
})
