import { createSyncStoragePersister } from '@tanstack/query-sync-storage-persister'
import { removeOldestQuery } from '@tanstack/react-query-persist-client'
import { storageInstance } from './localStorage'

const options = {
  storage: {
    getItem: (key: string) => storageInstance.getString(key) ?? null,
    setItem: (key: string, text: string) => storageInstance.set(key, text),
    removeItem: (key: string) => storageInstance.remove(key),
  },
  // Where the device is full, older answers make room for newer ones.
  retry: removeOldestQuery,
}

export const queryCacheStoragePersister = createSyncStoragePersister(options)

/** Writes the same record without the other's second of delay. */
export const promptPersister = createSyncStoragePersister({ ...options, throttleTime: 0 })
