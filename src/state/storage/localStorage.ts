import { z } from 'zod'
import { createKeyValueStore } from '@/platform/keyValueStore'
import { reportError } from '../reportError'

/** Holds the keys below, the store's records, the query cache and the flag client's cache. */
export const storageInstance = createKeyValueStore('default')

export const localStorageKeysSchema = z.object({
  isFreshInstallPersisted: z.boolean(),
  didRequestATT: z.boolean(),
  devMenuUnlocked: z.boolean(),
  bypassBackupUserId: z.boolean(),
  countdownDevOverrideSeconds: z.number(),
  actualScreenHeight: z.number(),
  notificationsGranted: z.boolean(),
  firstInstallEventSent: z.boolean(),
  orvaneServerUrl: z.string(),
  locallyScheduledNotificationIdentifier: z.string(),
  accountVerifiedModalShownToUserIds: z.array(z.string()),
  showDeveloperShelves: z.boolean(),
  shouldFinalizeOnboardingForNewUser: z.boolean(),
  adjustAttributionSeriesSlug: z.string(),
  didCompleteOnboarding: z.boolean(),
  isVideoDebugVisible: z.boolean(),
  hasInteractedWithDailyPuzzle: z.boolean(),
  dailyPuzzleBadgeShownAt: z.number(),
})

type LocalStorageValues = z.infer<typeof localStorageKeysSchema>
export type LocalStorageKey = keyof LocalStorageValues

/** What is stored, read by the key's kind: nothing when the key is absent, null for text that is no JSON. */
function readStored(key: LocalStorageKey): unknown {
  const schema = localStorageKeysSchema.shape[key]
  if (schema instanceof z.ZodBoolean) return storageInstance.getBoolean(key)
  if (schema instanceof z.ZodNumber) return storageInstance.getNumber(key)
  const text = storageInstance.getString(key)
  if (text === undefined || schema instanceof z.ZodString) return text
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

function report(
  name: string,
  error: unknown,
  extra: { key: LocalStorageKey; message: string; value?: unknown },
) {
  reportError({ name, error, context: { extra } })
}

/** Failures are reported and never reach the caller. */
export const localStorage = {
  save<Key extends LocalStorageKey>(key: Key, value: LocalStorageValues[Key]) {
    try {
      storageInstance.set(key, typeof value === 'object' ? JSON.stringify(value) : value)
    } catch (error) {
      report('LocalStorageSaveError', error, { key, value, message: 'failed to save value to local storage' })
    }
  },

  get<Key extends LocalStorageKey>(key: Key): LocalStorageValues[Key] | undefined {
    try {
      const stored = readStored(key)
      if (stored === undefined) return undefined
      const result = localStorageKeysSchema.shape[key].safeParse(stored)
      if (result.success) return result.data as LocalStorageValues[Key]
      report('LocalStorageGetError', result.error, { key, message: 'stored value failed schema validation' })
    } catch (error) {
      report('LocalStorageGetError', error, { key, message: 'failed to get value from local storage' })
    }
    localStorage.remove(key)
    return undefined
  },

  remove(key: LocalStorageKey) {
    try {
      storageInstance.remove(key)
    } catch (error) {
      report('LocalStorageRemoveError', error, { key, message: 'failed to remove value from local storage' })
    }
  },
}
