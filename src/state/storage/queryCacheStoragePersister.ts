import type { PersistedClient, Persister } from '@tanstack/react-query-persist-client'
import { SPARE_KEY } from '@/platform/spareKey'
import { createLateWriter } from '../lateWriter'
import { storageInstance } from './localStorage'

/** Each answer has a record of its own behind it, so that a new one doesn't write all others anew. */
const KEY = SPARE_KEY
/** A screen's answers come one after another. */
const WRITE_DELAY = 1000
/** Of playlists, for instance: a browser has room for 5 MB in all, and each start reads what is kept. */
const KEPT_OF_A_KIND = 10

type Query = PersistedClient['clientState']['queries'][number]

const recordOf = ({ queryHash }: Query) => `${KEY}:${queryHash}`

let latest: Query[] = []
/** When the answer in each record has come, and whether it still counts. */
const stored = new Map<string, Pick<Query['state'], 'dataUpdatedAt' | 'isInvalidated'>>()

function isStored(query: Query) {
  const { dataUpdatedAt, isInvalidated } = stored.get(recordOf(query)) ?? {}
  return query.state.dataUpdatedAt === dataUpdatedAt && query.state.isInvalidated === isInvalidated
}

function remove(record: string) {
  storageInstance.remove(record)
  stored.delete(record)
}

/** The newest first. */
function chooseKept() {
  const counts = new Map<string, number>()
  return [...latest]
    .sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt)
    .filter(({ queryKey }) => {
      const kind = String(queryKey.slice(0, 2))
      const count = (counts.get(kind) ?? 0) + 1
      counts.set(kind, count)
      return count <= KEPT_OF_A_KIND
    })
}

function writeAnswer(query: Query) {
  const { dataUpdatedAt } = query.state
  const text = JSON.stringify(query)
  while (true) {
    try {
      storageInstance.set(recordOf(query), text)
      stored.set(recordOf(query), query.state)
      return
    } catch {
      // Where the device is full, older answers make room for newer ones.
      const [oldest] = [...stored].sort(([, a], [, b]) => a.dataUpdatedAt - b.dataUpdatedAt)
      if (!oldest || oldest[1].dataUpdatedAt >= dataUpdatedAt) return
      remove(oldest[0])
    }
  }
}

function write() {
  const kept = chooseKept()
  const records = new Set(kept.map(recordOf))
  for (const record of [...stored.keys()]) if (!records.has(record)) remove(record)
  storageInstance.remove(KEY)
  for (const query of kept) if (!isStored(query)) writeAnswer(query)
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

const listRecords = () => storageInstance.getAllKeys().filter((key) => key.startsWith(`${KEY}:`))

/** Releases before this one had all answers in one record. */
function readOldRecord(): Query[] {
  try {
    return JSON.parse(storageInstance.getString(KEY) ?? '').clientState.queries
  } catch {
    return []
  }
}

const changes = createLateWriter(write, WRITE_DELAY)

export const queryCacheStoragePersister = {
  persistClient({ clientState }) {
    latest = clientState.queries
    changes.call()
  },
  restoreClient(): PersistedClient {
    const queries = [...readOldRecord(), ...listRecords().map(read)].filter((query) => query !== undefined)
    return { timestamp: Date.now(), buster: '', clientState: { mutations: [], queries } }
  },
  removeClient() {
    changes.drop()
    for (const record of [KEY, ...listRecords()]) remove(record)
  },
} satisfies Persister

/** For what mustn't be lost even where the app is cut short. */
export const writeQueryCacheNow = changes.writeNow
