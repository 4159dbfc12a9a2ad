import { setABTestOverride } from './slices/devMenuSlice'
import { type LocalStorageKey, localStorage, storageInstance } from './storage/localStorage'
import { queryCacheStoragePersister } from './storage/queryCacheStoragePersister'
import { store, storePersistor } from './store'

/** Values that are kept when the viewer's data is removed, mostly because they belong to the device. */
const preservedKeys: LocalStorageKey[] = [
  'accountVerifiedModalShownToUserIds',
  'devMenuUnlocked',
  'countdownDevOverrideSeconds',
  'orvaneServerUrl',
  'notificationsGranted',
  'firstInstallEventSent',
  'shouldFinalizeOnboardingForNewUser',
  'didCompleteOnboarding',
  'isFreshInstallPersisted',
  'lastLinkClick',
  'systemLanguage',
  // Set by a sign-out, so that the previous viewer isn't signed in again.
  'bypassBackupUserId',
  // Needed if the same viewer stays signed in. If another viewer signs in, `viewerChanged` removes this value.
  'viewerProviders',
  // Pending transfers of an anonymous viewer's data to the account that they have signed in to.
  'belongingsLeftBehind',
]

/** Reads the value and returns a function that restores it. */
function preserve<Key extends LocalStorageKey>(key: Key) {
  const value = localStorage.get(key)
  return () => {
    if (value !== undefined) localStorage.save(key, value)
  }
}

/** Removes the viewer's data from the storage, but not from the store's state in memory. */
export async function handleClearUserCachedData() {
  const { abTestOverrides } = store.getState().devMenu
  // Keep the consent choices: they belong to the device, and are needed when the consent service can't be reached.
  const consent = storageInstance.getString('oneTrust')

  await queryCacheStoragePersister.removeClient()
  await storePersistor.purge()
  // Read these values only after the awaits above, because they can change in the meantime.
  const restorePreservedValues = preservedKeys.map((key) => preserve(key))
  storageInstance.clearAll()

  // Copy the overrides, so that the store notices a change and writes them to the storage again.
  if (abTestOverrides) store.dispatch(setABTestOverride({ ...abTestOverrides }))
  for (const restore of restorePreservedValues) restore()
  if (consent) storageInstance.set('oneTrust', consent)
}
