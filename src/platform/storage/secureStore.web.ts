import { browserStorage } from './browserStorage'
import { seal, unseal } from './seal'
import type { SecureStore } from './secureStore.types'

const prefix = 'secure:'
const sealedPrefix = 'sealed:'

/** Those of this run, readable. */
const secrets = new Map<string, string>()

async function readSecret(key: string) {
  const sealed = browserStorage.getItem(sealedPrefix + key)
  if (!sealed) return null
  const value = await unseal(sealed)
  secrets.set(key, value)
  return value
}

/** A browser's storage is readable by every script of the page and in its files, so that secrets lie there sealed. */
export const secureStore: SecureStore = {
  getItem: async (key) => secrets.get(key) ?? browserStorage.getItem(prefix + key) ?? readSecret(key),
  async setItem(key, value, { isSecret }) {
    if (!isSecret) return browserStorage.setItem(prefix + key, value)
    secrets.set(key, value)
    try {
      browserStorage.setItem(sealedPrefix + key, await seal(value))
    } catch {
      // Where the browser has no key for this page, a secret lasts as long as the page.
    }
  },
  async removeItem(key) {
    secrets.delete(key)
    browserStorage.removeItem(prefix + key)
    browserStorage.removeItem(sealedPrefix + key)
  },
}
