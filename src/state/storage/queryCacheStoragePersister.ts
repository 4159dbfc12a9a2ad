import { type PersistedClient, type Persister, removeOldestQuery } from '@tanstack/react-query-persist-client'
import { createLateWriter } from '../lateWriter'
import { storageInstance } from './localStorage'

const KEY = 'REACT_QUERY_OFFLINE_CACHE'
/** The whole cache is one record, and a screen's answers come one after another. */
const WRITE_DELAY = 1000

let latest: PersistedClient | undefined

function write() {
  let client = latest
  for (let errorCount = 1; client; errorCount++) {
    try {
      storageInstance.set(KEY, JSON.stringify(client))
      return
    } catch (error) {
      // Where the device is full, older answers make room for newer ones.
      client = removeOldestQuery({ persistedClient: client, error: error as Error, errorCount })
    }
  }
}

const changes = createLateWriter(write, WRITE_DELAY)

export const queryCacheStoragePersister = {
  persistClient(client) {
    latest = client
    changes.call()
  },
  restoreClient(): PersistedClient | undefined {
    const text = storageInstance.getString(KEY)
    return text ? JSON.parse(text) : undefined
  },
  removeClient() {
    changes.drop()
    storageInstance.remove(KEY)
  },
} satisfies Persister

/** For what mustn't be lost even where the app is cut short. */
export const writeQueryCacheNow = changes.writeNow
