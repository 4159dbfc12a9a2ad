import type { Store } from '@reduxjs/toolkit'
import { replaceEqualDeep } from '@tanstack/react-query'
import { INVALID, isRecord, type Reader } from '@/contract/readers'
import { getDataOwnerId, isStorageOwnedBy } from './dataOwner'
import { createLateWriter } from './lateWriter'
import { reportError } from './reportError'
import { type RootState, stateChangedInOtherTab } from './slices'
import { storageInstance } from './storage/localStorage'
import { storedSlices } from './storedSlices'
import { type Changes, createWriteLog } from './writeLog'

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

/** Compares by value, because a reset or a new response can replace a field with an equal one. */
const isEqual = (one: unknown, other: unknown) => one === other || replaceEqualDeep(one, other) === one

function findChanges(key: StoredRecord, state: RootState, before: RootState) {
  const changes: Changes = {}
  for (const [slice, read] of slicesOf(key)) {
    if (state[slice] === before[slice]) continue
    const [now, old] = [state[slice], before[slice]] as unknown as [Fields, Fields]
    const names = Object.keys({ ...old, ...now }).filter((name) => !isEqual(old[name], now[name]))
    if (names.length === 0) continue
    const fields = read(state[slice]) as Fields
    changes[slice] = Object.fromEntries(names.map((name) => [name, fields[name]]))
  }
  return changes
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

  const logs = { root: createWriteLog(), oneTrust: createWriteLog() }

  /** Writes only the changed fields and missing slices, because another tab may have written the others. */
  function writeRecord(key: StoredRecord, changes: Changes, repeats = 0) {
    if (!belongsToThisTab(key)) return false
    const state = store.getState()
    // Before the consent service has started, the state can contain default values, which must not replace the stored
    // choices.
    if (key === 'oneTrust' && !state.oneTrust.isInitialized) return false
    const record = readRecord(key)
    const isComplete = slicesOf(key).every(([slice]) => isRecord(record[slice]))
    if (isComplete && Object.keys(changes).length === 0) return true
    for (const [slice, read] of slicesOf(key)) {
      const stored = record[slice]
      record[slice] = isRecord(stored) ? { ...stored, ...changes[slice] } : read(state[slice])
    }
    if (storageInstance.onChangeElsewhere) record.writes = logs[key].add(record, changes, repeats)
    try {
      storageInstance.set(key, JSON.stringify(record))
    } catch (error) {
      report(error, key, 'failed to write a record of the store')
      return false
    }
    return true
  }

  const writer = createLateWriter(() => {
    const state = store.getState()
    for (const [key, before] of written) {
      const hasChanged = slicesOf(key).some(([slice]) => state[slice] !== before[slice])
      if (!hasChanged || writeRecord(key, findChanges(key, state, before))) written.set(key, state)
    }
  }, WRITE_DELAY_MS)
  store.subscribe(writer.schedule)

  function reload() {
    const current = store.getState()
    const state = replaceEqualDeep(current, restoreState(current))
    // Call this before the dispatch, or a hidden tab would immediately write the loaded state back.
    markAsWritten(state)
    store.dispatch(stateChangedInOtherTab(state))
  }
  storageInstance.onChangeElsewhere?.((name) => {
    const key = records.find((record) => record === name)
    if (!key || !belongsToThisTab(key)) return
    // `reload` would discard this tab's changes, so write them first. Begin with the lost ones: after `writeNow`, the
    // record looks as if nothing was lost.
    const lost = logs[key].takeLost(readRecord(key))
    if (lost) writeRecord(key, lost.changes, lost.repeats)
    writer.writeNow()
    reload()
  })

  return {
    /** Loads what another tab has stored, and discards this tab's unsaved changes. */
    reload,
    /** Writes the records that are missing. Call this after the storage was cleared. */
    writeMissing() {
      for (const key of records) writeRecord(key, {})
    },
    /** Deletes the stored records but not the state in memory. A record is only written again after a change. */
    async purge() {
      markAsWritten()
      for (const key of records) storageInstance.remove(key)
    },
  }
}
