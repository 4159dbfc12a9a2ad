import type { Store } from '@reduxjs/toolkit'
import { replaceEqualDeep } from '@tanstack/react-query'
import { INVALID, isRecord, type Reader } from '@/contract/readers'
import { getDataOwnerId, isStorageOwnedBy } from './dataOwner'
import { createLateWriter } from './lateWriter'
import { reportError } from './reportError'
import { type RootState, stateChangedInOtherTab } from './slices'
import { storageInstance } from './storage/localStorage'
import { storedSlices } from './storedSlices'

type StoredRecord = keyof typeof storedSlices

const records = Object.keys(storedSlices) as StoredRecord[]
const slicesOf = (key: StoredRecord) =>
  Object.entries(storedSlices[key]) as unknown as [keyof RootState, Reader<object>][]

/** The duration of one frame, so that all changes within a frame are written together. */
const WRITE_DELAY_MS = 16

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

/**
 * False if another browser tab has stored the data of another viewer. Always true for the consent record, because
 * consent belongs to the device and not to a viewer.
 */
const belongsToThisTab = (key: StoredRecord) => key === 'oneTrust' || isStorageOwnedBy(getDataOwnerId())

type Fields = Record<string, unknown>

/** Returns the changed fields. Removed fields are undefined, so that `JSON.stringify` leaves them out. */
function pickChanged(fields: Fields, now: Fields, before: Fields) {
  const names = Object.keys({ ...before, ...now }).filter((name) => now[name] !== before[name])
  return Object.fromEntries(names.map((name) => [name, fields[name]]))
}

/** Writes only the changed fields, because another browser tab may have written the others. */
function writeRecord(key: StoredRecord, state: RootState, before: RootState) {
  if (!belongsToThisTab(key)) return false
  // Before the consent service has started, the state can contain default values, which must not replace the stored
  // choices.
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

/** Returns the current state with all valid stored fields applied to it. */
export function restoreState(current: RootState): RootState {
  const state: Record<string, object> = { ...current }
  for (const key of records.filter(belongsToThisTab)) {
    const stored = readRecord(key)
    for (const [slice, read] of slicesOf(key)) {
      const fields = read(stored[slice])
      if (fields !== INVALID) state[slice] = { ...current[slice], ...fields }
    }
  }
  return state as RootState
}

/** Writes the store's state to the storage whenever a persisted part of it has changed. */
export function persistState(store: Store<RootState>) {
  /**
   * For each record, the store's state at its last successful write. After a failed write the entry stays the same, so
   * that the next change writes the record again.
   */
  const written = new Map<StoredRecord, RootState>()
  function markAsWritten(state = store.getState()) {
    for (const key of records) written.set(key, state)
  }
  markAsWritten()

  const changes = createLateWriter(() => {
    const state = store.getState()
    for (const [key, before] of written) {
      const hasChanged = slicesOf(key).some(([slice]) => state[slice] !== before[slice])
      if (!hasChanged || writeRecord(key, state, before)) written.set(key, state)
    }
  }, WRITE_DELAY_MS)
  store.subscribe(changes.schedule)

  function reload() {
    const current = store.getState()
    const state = replaceEqualDeep(current, restoreState(current))
    // Call this before the dispatch, or a hidden tab would immediately write the loaded state back.
    markAsWritten(state)
    store.dispatch(stateChangedInOtherTab(state))
  }
  storageInstance.onChangeElsewhere?.((key) => {
    if (!(key in storedSlices)) return
    // Write this tab's pending changes first, because `reload` would discard them.
    changes.writeNow()
    reload()
  })

  return {
    /** Loads what another tab has stored, and discards this tab's unsaved changes. */
    reload,
    /** Writes all records, even unchanged ones. Call this after the storage was cleared. */
    writeAll() {
      markAsWritten({} as RootState)
      changes.writeNow()
    },
    /**
     * Deletes the stored records but not the state in memory. A record is only written again after its state has
     * changed.
     */
    async purge() {
      changes.cancel()
      markAsWritten()
      for (const key of records) storageInstance.remove(key)
    },
  }
}
