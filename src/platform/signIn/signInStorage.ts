import * as auth from 'firebase/auth'
import { createKeyValueStore } from '../storage/keyValueStore'

interface TextStorage {
  getItem(key: string): Promise<string | null>
  setItem(key: string, value: string): Promise<void>
  removeItem(key: string): Promise<void>
}

// The phones' build of the SDK has it, its shared types don't.
const { getReactNativePersistence } = auth as unknown as {
  getReactNativePersistence(storage: TextStorage): auth.Persistence
}

/** A store of its own: wiping a user's data must not sign them out. */
const store = createKeyValueStore('sign-in')

export const signInStorage = getReactNativePersistence({
  getItem: async (key) => store.getString(key) ?? null,
  async setItem(key, value) {
    try {
      store.set(key, value)
    } catch {
      // A sign-in counts although the device is full: each further try would make another account.
    }
  },
  removeItem: async (key) => store.remove(key),
})
