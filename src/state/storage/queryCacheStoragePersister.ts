import type { PersistedClient, Persister } from '@tanstack/react-query-persist-client'
import { CACHE_KEY } from '@/platform/storage/cacheKey'
import { createLateWriter } from '../lateWriter'
import { storageInstance } from './localStorage'

/** Long enough to write all responses of a new screen together. */
const WRITE_DELAY_MS = 1000
/**
 * Only this many responses of one type are stored, such as ten playlists. Browsers have only 5 MB of storage, and every
 * launch reads all stored responses.
 */
const MAX_STORED_PER_KEY_PREFIX = 10

type Query = PersistedClient['clientState']['queries'][number]

/** Each response has its own storage key, so that storing one doesn't rewrite the others. */
const recordOf = ({ queryHash }: Query) => `${CACHE_KEY}:${queryHash}`

let latest: Query[] = []
/** The state of each response when it was last stored. Only responses whose state has changed are stored again. */
const stored = new Map<string, Pick<Query['state'], 'dataUpdatedAt' | 'isInvalidated'>>()

function isStored(query: Query) {
  const { dataUpdatedAt, isInvalidated } = stored.get(recordOf(query)) ?? {}
  const { state } = query
  if (state.dataUpdatedAt !== dataUpdatedAt) return false
  // An invalidated response that is being refetched will soon be replaced, so don't write it again before that.
  return state.isInvalidated === isInvalidated || state.fetchStatus === 'fetching'
}

function remove(record: string) {
  storageInstance.remove(record)
  stored.delete(record)
}

function selectNewestFirst() {
  const counts = new Map<string, number>()
  return [...latest]
    .sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt)
    .filter(({ queryKey }) => {
      const keyPrefix = String(queryKey.slice(0, 2))
      const count = (counts.get(keyPrefix) ?? 0) + 1
      counts.set(keyPrefix, count)
      return count <= MAX_STORED_PER_KEY_PREFIX
    })
}

function writeResponse(query: Query) {
  const { dataUpdatedAt } = query.state
  const text = JSON.stringify(query)
  while (true) {
    try {
      storageInstance.set(recordOf(query), text)
      stored.set(recordOf(query), query.state)
      return
    } catch {
      // The storage is full: remove older responses until this one fits.
      const [oldest] = [...stored].sort(([, a], [, b]) => a.dataUpdatedAt - b.dataUpdatedAt)
      if (!oldest || oldest[1].dataUpdatedAt >= dataUpdatedAt) return
      remove(oldest[0])
    }
  }
}

function write() {
  const queries = selectNewestFirst()
  const records = new Set(queries.map(recordOf))
  for (const record of [...stored.keys()]) if (!records.has(record)) remove(record)
  storageInstance.remove(CACHE_KEY)
  for (const query of queries) if (!isStored(query)) writeResponse(query)
}

function read(record: string): Query | undefined {
  try {
    const query = JSON.parse(storageInstance.getString(record) ?? '')
    stored.set(record, query.state)
    return query
  } catch {
    remove(record)
    return undefined
  }
}

const listRecords = () => storageInstance.getAllKeys().filter((key) => key.startsWith(`${CACHE_KEY}:`))

/** Older releases stored all responses in one record. */
function readOldRecord(): Query[] {
  try {
    return JSON.parse(storageInstance.getString(CACHE_KEY) ?? '').clientState.queries
  } catch {
    return []
  }
}

const changes = createLateWriter(write, WRITE_DELAY_MS)

export const queryCacheStoragePersister = {
  persistClient({ clientState }) {
    latest = clientState.queries
    changes.schedule()
  },
  restoreClient(): PersistedClient {
    const queries = [...readOldRecord(), ...listRecords().map(read)].filter((query) => query !== undefined)
    return { timestamp: Date.now(), buster: '', clientState: { mutations: [], queries } }
  },
  removeClient() {
    changes.cancel()
    for (const record of [CACHE_KEY, ...listRecords()]) remove(record)
  },
} satisfies Persister

export const writeQueryCacheNow = changes.writeNow
