import { createKeyValueStore } from '@/platform/storage/keyValueStore'
import { reportError } from '../reportError'

/** Also contains the stored fields of the Redux store, the cached responses and the feature flags. */
export const storageInstance = createKeyValueStore('default')

/** Values that stay after a sign-out and when another viewer signs in, mostly because they belong to the device. */
export const keptValues = {
  isFreshInstallPersisted: 'boolean',
  // Needed if the same viewer stays signed in. If another viewer signs in, `viewerChanged` removes this value.
  viewerProviders: 'string[]',
  // Pending transfers of an anonymous viewer's data to the account that they have signed in to.
  belongingsLeftBehind: 'string[]',
  devMenuUnlocked: 'boolean',
  // Set by a sign-out, so that the previous viewer isn't signed in again.
  bypassBackupUserId: 'boolean',
  countdownDevOverrideSeconds: 'number',
  notificationsGranted: 'boolean',
  firstInstallEventSent: 'boolean',
  orvaneServerUrl: 'string',
  accountVerifiedModalShownToUserIds: 'string[]',
  shouldFinalizeOnboardingForNewUser: 'boolean',
  lastLinkClick: 'string',
  systemLanguage: 'string',
  didCompleteOnboarding: 'boolean',
  // The consent choices, which `consentPersistence.ts` needs when the consent service can't be reached.
  oneTrust: 'string',
} as const

/** Values that are removed together with the viewer's data. */
const removedValues = {
  viewerId: 'string',
  didRequestATT: 'boolean',
  actualScreenHeight: 'number',
  forYouPageHeight: 'number',
  locallyScheduledNotificationIdentifier: 'string',
  showDeveloperShelves: 'boolean',
  adjustAttributionSeriesSlug: 'string',
  isVideoDebugVisible: 'boolean',
  hasInteractedWithDailyPuzzle: 'boolean',
  dailyPuzzleBadgeShownAt: 'number',
} as const

export const localStorageKeysSchema = { ...keptValues, ...removedValues }

type ValueTypes = { boolean: boolean; number: number; string: string; 'string[]': string[] }
export type LocalStorageKey = keyof typeof localStorageKeysSchema
export type LocalStorageValue<Key extends LocalStorageKey> = ValueTypes[(typeof localStorageKeysSchema)[Key]]

/** Returns undefined if nothing is stored, and null for a list with invalid JSON. */
function readStored(key: LocalStorageKey): unknown {
  const type = localStorageKeysSchema[key]
  if (type === 'boolean') return storageInstance.getBoolean(key)
  if (type === 'number') return storageInstance.getNumber(key)
  const text = storageInstance.getString(key)
  if (text === undefined || type === 'string') return text
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

function isValid<Key extends LocalStorageKey>(key: Key, value: unknown): value is LocalStorageValue<Key> {
  const type = localStorageKeysSchema[key]
  if (type === 'number') return Number.isFinite(value)
  if (type === 'string[]') return Array.isArray(value) && value.every((item) => typeof item === 'string')
  return typeof value === type
}

function report(
  name: string,
  error: unknown,
  extra: { key: LocalStorageKey; message: string; value?: unknown },
) {
  reportError({ name, error, context: { extra } })
}

/** Errors are reported instead of thrown. */
export const localStorage = {
  save<Key extends LocalStorageKey>(key: Key, value: LocalStorageValue<Key>) {
    try {
      storageInstance.set(key, Array.isArray(value) ? JSON.stringify(value) : value)
    } catch (error) {
      report('LocalStorageSaveError', error, { key, value, message: 'failed to save value to local storage' })
    }
  },

  get<Key extends LocalStorageKey>(key: Key): LocalStorageValue<Key> | undefined {
    try {
      const value = readStored(key)
      if (value === undefined || isValid(key, value)) return value
      const error = new TypeError(`expected a value of type ${localStorageKeysSchema[key]}`)
      report('LocalStorageGetError', error, { key, message: 'stored value failed schema validation' })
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
