import { secureStore } from '@/platform/storage/secureStore'
import { reportError } from '../reportError'

export const secureStorageKeysSchema = {
  userId: 'string',
  viewerIdentity: 'string',
  firebaseProjectId: 'string',
  visitorId: 'string',
  pushToken: 'string',
  didCompleteOnboarding: 'boolean',
  userIdManuallyChangedTo: 'string',
  manuallyChangedPreviousUserId: 'string',
  devMenuPassword: 'string',
} as const

type ValueTypes = { boolean: boolean; string: string }
export type SecureStorageKey = keyof typeof secureStorageKeysSchema
type SecureStorageValue<Key extends SecureStorageKey> = ValueTypes[(typeof secureStorageKeysSchema)[Key]]

const keys = Object.keys(secureStorageKeysSchema) as SecureStorageKey[]
const isSecret = (key: SecureStorageKey) => key === 'devMenuPassword' || key === 'viewerIdentity'

/** Shown in the developer menu instead of a secret. */
export const MASK = '••••••••'

function decode(key: SecureStorageKey, text: string | null) {
  if (secureStorageKeysSchema[key] === 'string') return text ?? undefined
  if (text === 'true') return true
  return text === 'false' ? false : undefined
}

/** Doesn't report the stored value, because it can be a secret. */
function report(name: string, error: unknown, key: SecureStorageKey, message: string) {
  reportError({ name, error, context: { extra: { key, message } } })
}

/** The methods never reject: errors are reported instead. */
export const secureStorage = {
  async save<Key extends SecureStorageKey>(key: Key, value: SecureStorageValue<Key>) {
    try {
      await secureStore.setItem(key, String(value), { isSecret: isSecret(key) })
    } catch (error) {
      report('SecureStorageSaveError', error, key, 'failed to save value to secure storage')
    }
  },

  async get<Key extends SecureStorageKey>(key: Key): Promise<SecureStorageValue<Key> | undefined> {
    try {
      return decode(key, await secureStore.getItem(key)) as SecureStorageValue<Key> | undefined
    } catch (error) {
      // Don't remove the stored value, because the keychain may only be locked temporarily.
      report('SecureStorageGetError', error, key, 'failed to get value from secure storage')
      return undefined
    }
  },

  async remove(key: SecureStorageKey) {
    try {
      await secureStore.removeItem(key)
    } catch (error) {
      report('SecureStorageRemoveError', error, key, 'failed to remove value from secure storage')
    }
  },

  /** Returns all stored values, with `MASK` in place of secrets. */
  async getAllSecureStorageItems() {
    const items: { key: SecureStorageKey; value: string | boolean }[] = []
    for (const key of keys) {
      const value = await secureStorage.get(key)
      if (value !== undefined) items.push({ key, value: isSecret(key) ? MASK : value })
    }
    return items
  },

  /** Removes all values except the password of the developer menu. */
  async clearAllSecureStorageItems() {
    for (const key of keys) if (key !== 'devMenuPassword') await secureStorage.remove(key)
  },
}
