import { persistQueryClientSave } from '@tanstack/react-query-persist-client'
import { promptPersister, queryCacheStoragePersister } from '@/state/storage/queryCacheStoragePersister'
import { queryClient } from './serviceClient'

export const persistOptions = {
  persister: queryCacheStoragePersister,
  // A paused mutation holds what was typed, a developer's code for instance.
  dehydrateOptions: { shouldDehydrateMutation: () => false },
}

/** For what mustn't be lost with an app that is closed right away: other changes are stored within a second. */
export const saveQueryCache = () =>
  persistQueryClientSave({ ...persistOptions, queryClient, persister: promptPersister })
