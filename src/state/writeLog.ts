import { nanoid } from '@reduxjs/toolkit'
import { getDataOwnerId } from './dataOwner'

/** All other browser tabs have received a write after this time. */
const SYNC_TIMEOUT_MS = 2000
const MAX_IDS = 20
/** Without this limit, three tabs that write at the same time could overwrite each other for a long time. */
const MAX_REPEATS = 3

type Fields = Record<string, unknown>
/** The changed fields of each slice. Removed fields are undefined, so that `JSON.stringify` leaves them out. */
export type Changes = Record<string, Fields>

interface Write {
  id: string
  changes: Changes
  /** How often the changes were written again. */
  repeats: number
  ownerId: string
  at: number
}

const readIds = ({ writes }: Fields): unknown[] => (Array.isArray(writes) ? writes : [])

function mergeChanges(writes: Write[]) {
  const merged: Changes = {}
  for (const { changes } of writes) {
    for (const [slice, fields] of Object.entries(changes)) merged[slice] = { ...merged[slice], ...fields }
  }
  return merged
}

/**
 * Remembers what this tab has written to a record. Another tab can overwrite a change that it hasn't received yet. Each
 * record lists the ids of its latest writes: if an id of this tab is missing, its changes were lost.
 */
export function createWriteLog() {
  let writes: Write[] = []
  const listRecent = () =>
    writes.filter(({ ownerId, at }) => ownerId === getDataOwnerId() && Date.now() - at < SYNC_TIMEOUT_MS)

  return {
    /** Returns the ids to store in the record. */
    add(record: Fields, changes: Changes, repeats: number) {
      const id = nanoid(8)
      writes = [...listRecent(), { id, changes, repeats, ownerId: getDataOwnerId(), at: Date.now() }]
      return [...readIds(record), id].slice(-MAX_IDS)
    },
    /** Returns the changes that another tab has overwritten, so that they can be written again. */
    takeLost(record: Fields) {
      const ids = readIds(record)
      const recent = listRecent()
      const isOwnRecord = recent.some(({ id }) => id === ids.at(-1))
      if (isOwnRecord) return undefined
      writes = []
      const lost = recent
        .slice(recent.findLastIndex(({ id }) => ids.includes(id)) + 1)
        .filter(({ repeats }) => repeats < MAX_REPEATS)
      if (lost.length === 0) return undefined
      return { changes: mergeChanges(lost), repeats: 1 + Math.max(...lost.map(({ repeats }) => repeats)) }
    },
  }
}
