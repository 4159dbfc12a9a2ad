import type { Store } from '@reduxjs/toolkit'
import { replaceEqualDeep } from '@tanstack/react-query'
import { isRecord, type Reader, wrong } from '@/contract/readers'
import { createLateWriter } from './lateWriter'
import { reportError } from './reportError'
import { followOtherTab, type RootState } from './slices'
import { storageInstance } from './storage/localStorage'
import { storedSlices } from './storedSlices'
import { getViewerId, isStoredFor } from './viewerId'

type StoredRecord = keyof typeof storedSlices

const records = Object.keys(storedSlices) as StoredRecord[]
const slicesOf = (key: StoredRecord) =>
  Object.entries(storedSlices[key]) as unknown as [keyof RootState, Reader<object>][]

/** Changes within one frame cost one write. */
const WRITE_DELAY = 16

function report(error: unknown, key: string, message: string) {
  reportError({ name: 'StorePersistenceError', error, context: { extra: { key, message } } })
}

function readRecord(key: StoredRecord): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(storageInstance.getString(key) ?? '{}')
    return isRecord(stored) ? stored : {}
  } catch (error) {
    report(error, key, 'failed to read a record of the store')
    return {}
  }
}

/** Consent is the device's, whoever uses it. */
const isOurs = (key: StoredRecord) => key === 'oneTrust' || isStoredFor(getViewerId())

type Fields = Record<string, unknown>

/** One that is gone is named without a value, and so isn't stored any more. */
function pickChanged(fields: Fields, now: Fields, before: Fields) {
  const names = Object.keys({ ...before, ...now }).filter((name) => now[name] !== before[name])
  return Object.fromEntries(names.map((name) => [name, fields[name]]))
}

/** Only what has changed: another tab of the browser may have written the rest meanwhile. */
function writeRecord(key: StoredRecord, state: RootState, before: RootState) {
  if (!isOurs(key)) return false
  // Until consent has started, also anew after a reset, the last run's choices are the last word on it.
  if (key === 'oneTrust' && !state.oneTrust.isInitialized) return false
  const record = readRecord(key)
  for (const [slice, read] of slicesOf(key)) {
    const stored = record[slice]
    if (isRecord(stored) && state[slice] === before[slice]) continue
    const fields = read(state[slice]) as Fields
    record[slice] = isRecord(stored)
      ? { ...stored, ...pickChanged(fields, { ...state[slice] }, { ...before[slice] }) }
      : fields
  }
  try {
    storageInstance.set(key, JSON.stringify(record))
    return true
  } catch (error) {
    report(error, key, 'failed to write a record of the store')
    return false
  }
}

/** Lays each stored field over the held one, which stays where a record lacks it or holds something wrong. */
export function restoreState(held: RootState): RootState {
  const state: Record<string, object> = { ...held }
  for (const key of records.filter(isOurs)) {
    const stored = readRecord(key)
    for (const [slice, read] of slicesOf(key)) {
      const fields = read(stored[slice])
      if (fields !== wrong) state[slice] = { ...held[slice], ...fields }
    }
  }
  return state as RootState
}

/** Writes a record whenever one of its slices has changed. */
export function persistState(store: Store<RootState>) {
  /** What each record was last compared with; what found no room is written with the next change. */
  const written = new Map<StoredRecord, RootState>()
  function settle(state = store.getState()) {
    for (const key of records) written.set(key, state)
  }
  settle()

  const changes = createLateWriter(() => {
    const state = store.getState()
    for (const [key, before] of written) {
      const hasChanged = slicesOf(key).some(([slice]) => state[slice] !== before[slice])
      if (!hasChanged || writeRecord(key, state, before)) written.set(key, state)
    }
  }, WRITE_DELAY)
  store.subscribe(changes.call)

  function follow() {
    const held = store.getState()
    const state = replaceEqualDeep(held, restoreState(held))
    // First: a hidden tab writes whatever is new to it at once.
    settle(state)
    store.dispatch(followOtherTab(state))
  }
  storageInstance.onChangeElsewhere?.((key) => {
    if (!(key in storedSlices)) return
    // What has changed here since is newer.
    changes.writeNow()
    follow()
  })

  return {
    /** Takes over what another tab has stored, whatever has changed here. */
    follow,
    /** For a state that outlives a wipe. */
    writeAnew() {
      settle({} as RootState)
      changes.writeNow()
    },
    /** Deletes the stored records and leaves the state in memory; the next change writes it again. */
    async purge() {
      changes.drop()
      settle()
      for (const key of records) storageInstance.remove(key)
    },
  }
}
