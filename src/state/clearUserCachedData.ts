import { setABTestOverride } from './slices/devMenuSlice'
import { type LocalStorageKey, localStorage, storageInstance } from './storage/localStorage'
import { queryCacheStoragePersister } from './storage/queryCacheStoragePersister'
import { store, storePersistor } from './store'

/** They belong to the device, not to its user. */
const keptKeys: LocalStorageKey[] = [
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
  // A sign-out wipes the data of the last viewer before there is a new one.
  'bypassBackupUserId',
  // The same viewer may go on; another one's come with their record.
  'viewerProviders',
  // What an anonymous viewer had comes to the account that the wipe makes room for.
  'belongingsLeftBehind',
]

/** Reads the value now and gives a function that saves it again. */
function keep<Key extends LocalStorageKey>(key: Key) {
  const value = localStorage.get(key)
  return () => {
    if (value !== undefined) localStorage.save(key, value)
  }
}

/** Wipes what the device stores for its user, who is about to change; the state in memory stays. */
export async function handleClearUserCachedData() {
  const { abTestOverrides } = store.getState().devMenu
  // Consent is asked for once on a device, and a refusal must hold where nobody can say whether to ask.
  const consent = storageInstance.getString('oneTrust')

  await queryCacheStoragePersister.removeClient()
  await storePersistor.purge()
  // Only now: one of them may have been saved meanwhile.
  const restoreKeptValues = keptKeys.map((key) => keep(key))
  storageInstance.clearAll()

  // A copy counts as a change, and only a change is written.
  if (abTestOverrides) store.dispatch(setABTestOverride({ ...abTestOverrides }))
  for (const restore of restoreKeptValues) restore()
  if (consent) storageInstance.set('oneTrust', consent)
}
