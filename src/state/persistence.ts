import type { Store } from '@reduxjs/toolkit'
import { isStorageOfDataOwner } from './dataOwner'
import { createLateWriter } from './lateWriter'
import { reportError } from './reportError'
import { type RootState, stateChangedInOtherTab } from './slices'
import { storageInstance } from './storage/localStorage'
import { applyFields, type Fields, findReader, listChanges, listFields } from './storedSlices'

/**
 * Earlier releases stored all fields in this record. Fields are read from it until they have a key of their own. It is
 * only deleted with the viewer's data, because the app may have to return to an earlier release.
 */
const OLD_RECORD = 'root'
/** The duration of one frame, so that all changes within a frame are written together. */
const WRITE_DELAY_MS = 16

function report(error: unknown, key: string, message: string) {
  reportError({ name: 'StorePersistenceError', error, context: { extra: { key, message } } })
}

function readJson(key: string) {
  try {
    return JSON.parse(storageInstance.getString(key) ?? 'null')
  } catch (error) {
    report(error, key, 'failed to read a field of the store')
    return null
  }
}

const listStoredKeys = () => storageInstance.getAllKeys().filter(findReader)
const readFields = (keys: string[]): Fields => new Map(keys.map((key) => [key, readJson(key)]))

function readAllFields(): Fields {
  const old = listFields(readJson(OLD_RECORD) ?? {})
  return new Map([...old, ...readFields(listStoredKeys())])
}

/** Returns the state with the fields that the last launch has stored. */
export const restoreState = (initial: RootState) => applyFields(initial, readAllFields())

/** Writes each stored field when it changes, and loads the changes of other browser tabs. */
export function persistState(store: Store<RootState>) {
  let latest = store.getState()
  /** The keys of the fields that have changed since they were last written. */
  let unsaved = new Set<string>()

  function write() {
    if (!isStorageOfDataOwner()) return
    const fields = listFields(latest)
    let failure: unknown
    for (const key of unsaved) {
      try {
        // A removed field is stored as null, because the old record may still contain its value.
        storageInstance.set(key, JSON.stringify(fields.get(key) ?? null))
        unsaved.delete(key)
      } catch (error) {
        failure = error
      }
    }
    // The next change writes these fields again.
    if (unsaved.size > 0) report(failure, [...unsaved].join(), 'failed to write fields of the store')
  }
  const writer = createLateWriter(write, WRITE_DELAY_MS)

  store.subscribe(() => {
    const changes = listChanges(latest, store.getState())
    latest = store.getState()
    for (const key of changes) unsaved.add(key)
    if (changes.length > 0) writer.schedule()
  })

  function load(fields: Fields) {
    const before = store.getState()
    // Set `latest` before the dispatch, so that this tab doesn't write the loaded fields back.
    latest = applyFields(before, fields)
    if (latest !== before) store.dispatch(stateChangedInOtherTab(latest))
  }
  storageInstance.onChangeElsewhere?.((key) => {
    if (findReader(key) && isStorageOfDataOwner()) load(readFields([key]))
  })

  function markAllAsUnsaved() {
    unsaved = new Set(listFields(latest).keys())
  }

  return {
    /** Loads what another tab has stored, and discards this tab's unsaved changes. */
    reload() {
      unsaved.clear()
      load(readAllFields())
    },
    /** Call this after the storage was cleared. */
    writeAll() {
      markAllAsUnsaved()
      writer.writeNow()
    },
    /** Deletes the stored state and consent choices, but not the state in memory. The next changes write it again. */
    purge() {
      for (const key of [OLD_RECORD, 'oneTrust', ...listStoredKeys()]) storageInstance.remove(key)
      markAllAsUnsaved()
    },
  }
}
