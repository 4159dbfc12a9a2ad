import type { Store } from '@reduxjs/toolkit'
import { AppState } from 'react-native'
import { reportError } from './reportError'
import { storageInstance } from './storage/localStorage'
import type { RootState } from './store'

type Fields = Record<string, unknown>

type StoredRecord = { key: string; slices: (keyof RootState)[] }

const records: StoredRecord[] = [
  {
    key: 'root',
    slices: [
      'devMenu',
      'persistedLocalData',
      'seriesProgress',
      'onboarding',
      'forYouHistory',
      'popupSchedule',
    ],
  },
  { key: 'oneTrust', slices: ['oneTrust'] },
]

/** Changes within one frame cost one write. */
const WRITE_DELAY = 16

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

function report(error: unknown, key: string, message: string) {
  reportError({ name: 'StorePersistenceError', error, context: { extra: { key, message } } })
}

function readRecord(key: string): Fields {
  try {
    const stored: unknown = JSON.parse(storageInstance.getString(key) ?? '{}')
    return isFields(stored) ? stored : {}
  } catch (error) {
    report(error, key, 'failed to read a record of the store')
    return {}
  }
}

function writeRecord({ key, slices }: StoredRecord, state: RootState) {
  // Consent starts anew in every run.
  const stored = { ...state, oneTrust: { ...state.oneTrust, isInitialized: undefined } }
  try {
    storageInstance.set(
      key,
      JSON.stringify(Object.fromEntries(slices.map((slice) => [slice, stored[slice]]))),
    )
  } catch (error) {
    report(error, key, 'failed to write a record of the store')
  }
}

/** Lays each stored field over the initial one; a field that a record lacks keeps its initial value. */
export function restoreState(initialState: RootState): RootState {
  const state: Record<string, object> = { ...initialState }
  for (const { key, slices } of records) {
    const stored = readRecord(key)
    for (const slice of slices) {
      const fields = stored[slice]
      if (isFields(fields)) state[slice] = { ...initialState[slice], ...fields }
    }
  }
  return state as RootState
}

/** Writes a record whenever one of its slices has changed. */
export function persistState(store: Store<RootState>) {
  let written = store.getState()
  let pendingWrite: ReturnType<typeof setTimeout> | undefined

  /** Gives the state that the records are compared with from now on. */
  function settle() {
    clearTimeout(pendingWrite)
    pendingWrite = undefined
    const before = written
    written = store.getState()
    return before
  }

  function writeChanges() {
    const before = settle()
    for (const record of records) {
      if (record.slices.some((slice) => written[slice] !== before[slice])) writeRecord(record, written)
    }
  }

  store.subscribe(() => {
    // An app that isn't in view may be ended at any moment.
    if (AppState.currentState === 'background') writeChanges()
    else pendingWrite ??= setTimeout(writeChanges, WRITE_DELAY)
  })
  AppState.addEventListener('change', (appState) => {
    if (appState !== 'active') writeChanges()
  })

  return {
    /** Deletes the stored records and leaves the state in memory; the next change writes it again. */
    async purge() {
      settle()
      for (const { key } of records) storageInstance.remove(key)
    },
  }
}
