import { browserStorage } from './browserStorage'
import { decrypt, encrypt } from './encryption'
import type { SecureStore } from './secureStore.types'

const prefix = 'secure:'
const encryptedPrefix = 'sealed:'

const decryptedSecrets = new Map<string, string>()

async function readSecret(key: string) {
  const encrypted = browserStorage.getItem(encryptedPrefix + key)
  if (!encrypted) return null
  const value = await decrypt(encrypted)
  decryptedSecrets.set(key, value)
  return value
}

/** Encrypts secrets, because every script of the page can read the browser's storage. */
export const secureStore: SecureStore = {
  getItem: async (key) =>
    decryptedSecrets.get(key) ?? browserStorage.getItem(prefix + key) ?? readSecret(key),
  async setItem(key, value, { isSecret }) {
    if (!isSecret) return browserStorage.setItem(prefix + key, value)
    decryptedSecrets.set(key, value)
    try {
      browserStorage.setItem(encryptedPrefix + key, await encrypt(value))
    } catch {
      // If the browser can't encrypt or store the secret, it is only kept in memory.
    }
  },
  async removeItem(key) {
    decryptedSecrets.delete(key)
    browserStorage.removeItem(prefix + key)
    browserStorage.removeItem(encryptedPrefix + key)
  },
}
