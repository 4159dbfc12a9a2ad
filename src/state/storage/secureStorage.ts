import { secureStore } from '@/platform/secureStore'
import { reportError } from '../reportError'

/** What each key holds. */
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

type Kinds = { boolean: boolean; string: string }
export type SecureStorageKey = keyof typeof secureStorageKeysSchema
type SecureStorageValue<Key extends SecureStorageKey> = Kinds[(typeof secureStorageKeysSchema)[Key]]

const keys = Object.keys(secureStorageKeysSchema) as SecureStorageKey[]
const isSecret = (key: SecureStorageKey) => key === 'devMenuPassword' || key === 'viewerIdentity'

/** Stands for a value that nobody may read. */
export const MASK = '••••••••'

function decode(key: SecureStorageKey, text: string | null) {
  if (secureStorageKeysSchema[key] === 'string') return text ?? undefined
  if (text === 'true') return true
  return text === 'false' ? false : undefined
}

/** Takes no value, so that none can get into a report. */
function report(name: string, error: unknown, key: SecureStorageKey, message: string) {
  reportError({ name, error, context: { extra: { key, message } } })
}

/** Failures are reported and never reach the caller. */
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
      // The value stays: the keychain may open again.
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

  /** Of the developer code it tells only that there is one. */
  async getAllSecureStorageItems() {
    const items: { key: SecureStorageKey; value: string | boolean }[] = []
    for (const key of keys) {
      const value = await secureStorage.get(key)
      if (value !== undefined) items.push({ key, value: isSecret(key) ? MASK : value })
    }
    return items
  },

  /** The developer code stays. */
  async clearAllSecureStorageItems() {
    for (const key of keys) if (key !== 'devMenuPassword') await secureStorage.remove(key)
  },
}
