import { setABTestOverride } from './slices/devMenuSlice'
import { keptValues, localStorage, storageInstance } from './storage/localStorage'
import { queryCacheStoragePersister } from './storage/queryCacheStoragePersister'
import { store, storePersistor } from './store'

const keptKeys = Object.keys(keptValues) as (keyof typeof keptValues)[]

/** Removes the viewer's data from the storage, but not from the store's state in memory. */
export async function handleClearUserCachedData() {
  const { abTestOverrides } = store.getState().devMenu
  // Keep the consent choices: they belong to the device, and are needed when the consent service can't be reached.
  const consent = storageInstance.getString('oneTrust')

  await queryCacheStoragePersister.removeClient()
  await storePersistor.purge()
  // Read these values only after the awaits above, because they can change in the meantime.
  const kept = keptKeys.map((key) => [key, localStorage.get(key)] as const)
  storageInstance.clearAll()

  // Copy the overrides, so that the store notices a change and writes them to the storage again.
  if (abTestOverrides) store.dispatch(setABTestOverride({ ...abTestOverrides }))
  for (const [key, value] of kept) if (value !== undefined) localStorage.save(key, value)
  if (consent) storageInstance.set('oneTrust', consent)
}
