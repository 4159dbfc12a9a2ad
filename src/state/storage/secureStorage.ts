import { z } from 'zod'
import { secureStore } from '@/platform/secureStore'
import { reportError } from '../reportError'

export const secureStorageKeysSchema = z.object({
  userId: z.string(),
  firebaseProjectId: z.string(),
  visitorId: z.string(),
  pushToken: z.string(),
  didCompleteOnboarding: z.boolean(),
  userIdManuallyChangedTo: z.string(),
  manuallyChangedPreviousUserId: z.string(),
  devMenuPassword: z.string(),
})

type SecureStorageValues = z.infer<typeof secureStorageKeysSchema>
export type SecureStorageKey = keyof SecureStorageValues

const isSecret = (key: SecureStorageKey) => key === 'devMenuPassword'
const listedKeys = secureStorageKeysSchema.keyof().options.filter((key) => !isSecret(key))
const booleans: Record<string, boolean> = { true: true, false: false }

/** Takes no value, so that none can get into a report. */
function report(name: string, error: unknown, key: SecureStorageKey, message: string) {
  reportError({ name, error, context: { extra: { key, message } } })
}

/** Failures are reported and never reach the caller. */
export const secureStorage = {
  async save<Key extends SecureStorageKey>(key: Key, value: SecureStorageValues[Key]) {
    try {
      await secureStore.setItem(key, String(value), { isSecret: isSecret(key) })
    } catch (error) {
      report('SecureStorageSaveError', error, key, 'failed to save value to secure storage')
    }
  },

  async get<Key extends SecureStorageKey>(key: Key): Promise<SecureStorageValues[Key] | undefined> {
    try {
      const text = await secureStore.getItem(key)
      const schema = secureStorageKeysSchema.shape[key]
      const value = schema instanceof z.ZodBoolean ? booleans[text ?? ''] : text
      return schema.safeParse(value).data as SecureStorageValues[Key] | undefined
    } catch (error) {
      report('SecureStorageGetError', error, key, 'failed to get value from secure storage')
      await secureStorage.remove(key)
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

  /** The developer code is neither listed nor cleared. */
  async getAllSecureStorageItems() {
    const items: { key: SecureStorageKey; value: string | boolean }[] = []
    for (const key of listedKeys) {
      const value = await secureStorage.get(key)
      if (value !== undefined) items.push({ key, value })
    }
    return items
  },

  async clearAllSecureStorageItems() {
    for (const key of listedKeys) await secureStorage.remove(key)
  },
}
