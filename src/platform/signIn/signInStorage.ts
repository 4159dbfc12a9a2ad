import * as auth from 'firebase/auth'
import { createKeyValueStore } from '../storage/keyValueStore'

interface TextStorage {
  getItem(key: string): Promise<string | null>
  setItem(key: string, value: string): Promise<void>
  removeItem(key: string): Promise<void>
}

// The React Native build of the Firebase SDK exports this function, but the SDK's types don't contain it.
const { getReactNativePersistence } = auth as unknown as {
  getReactNativePersistence(storage: TextStorage): auth.Persistence
}

/** A separate store, so that clearing the user's data doesn't sign them out. */
const store = createKeyValueStore('sign-in')

export const signInStorage = getReactNativePersistence({
  getItem: async (key) => store.getString(key) ?? null,
  async setItem(key, value) {
    try {
      store.set(key, value)
    } catch {
      // Ignored, for example if the device has no free space. An error would make the sign-in fail, and each retry
      // would create another anonymous account.
    }
  },
  removeItem: async (key) => store.remove(key),
})
