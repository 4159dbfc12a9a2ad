import { browserStorage } from './browserStorage'
import type { SecureStore } from './secureStore.types'

const prefix = 'secure:'

/** A browser's storage is readable by every script of the page, so secrets last as long as the page. */
const secrets = new Map<string, string>()

export const secureStore: SecureStore = {
  getItem: async (key) => secrets.get(key) ?? browserStorage.getItem(prefix + key),
  setItem: async (key, value, { isSecret }) => {
    if (isSecret) secrets.set(key, value)
    else browserStorage.setItem(prefix + key, value)
  },
  removeItem: async (key) => {
    secrets.delete(key)
    browserStorage.removeItem(prefix + key)
  },
}
