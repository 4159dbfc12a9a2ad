import type { Store } from '@reduxjs/toolkit'
import { isRecord, type Reader, wrong } from '@/contract/readers'
import { createLateWriter } from './lateWriter'
import { reportError } from './reportError'
import type { RootState } from './slices'
import { storageInstance } from './storage/localStorage'
import { storedSlices } from './storedSlices'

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

function writeRecord(key: StoredRecord, state: RootState) {
  // Until consent has started, also anew after a reset, the last run's choices are the last word on it.
  if (key === 'oneTrust' && !state.oneTrust.isInitialized) return
  const slices = slicesOf(key).map(([slice, read]) => [slice, read(state[slice])])
  try {
    storageInstance.set(key, JSON.stringify(Object.fromEntries(slices)))
  } catch (error) {
    report(error, key, 'failed to write a record of the store')
  }
}

/** Lays each stored field over the initial one; what a record lacks, or holds wrongly, keeps its initial value. */
export function restoreState(initialState: RootState): RootState {
  const state: Record<string, object> = { ...initialState }
  for (const key of records) {
    const stored = readRecord(key)
    for (const [slice, read] of slicesOf(key)) {
      const fields = read(stored[slice])
      if (fields !== wrong) state[slice] = { ...initialState[slice], ...fields }
    }
  }
  return state as RootState
}

/** Writes a record whenever one of its slices has changed. */
export function persistState(store: Store<RootState>) {
  let written = store.getState()

  /** Gives the state that the records were compared with until now. */
  function settle() {
    const before = written
    written = store.getState()
    return before
  }

  const changes = createLateWriter(() => {
    const before = settle()
    for (const key of records) {
      if (slicesOf(key).some(([slice]) => written[slice] !== before[slice])) writeRecord(key, written)
    }
  }, WRITE_DELAY)
  store.subscribe(changes.call)

  return {
    /** Deletes the stored records and leaves the state in memory; the next change writes it again. */
    async purge() {
      changes.drop()
      settle()
      for (const key of records) storageInstance.remove(key)
    },
  }
}
