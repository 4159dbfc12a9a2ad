import type { QueryKey } from '@tanstack/react-query'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { getDataOwnerId, isStorageOfDataOwner, setDataOwnerId } from '@/state/dataOwner'
import { expireProgress } from '@/state/slices/sessionSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { store, storePersistor } from '@/state/store'
import { queryClient } from './queryClient'
import { queryKeys } from './queryKeys'

const queriesOf = (userId: string) => ({
  predicate: ({ queryKey }: { queryKey: QueryKey }) => !userId || queryKey.includes(userId),
})

/**
 * Removes the previous viewer's data from memory and storage, and dispatches `viewerChanged` so that features reset
 * their own data. `nextId` is empty after a sign-out.
 */
export function changeViewer(nextId: string) {
  queryClient.removeQueries(queriesOf(getDataOwnerId()))
  // Other responses can depend on the viewer's A/B tests. An open player needs the details of its series, so refetch
  // these instead of removing them.
  queryClient.removeQueries({ type: 'inactive' })
  void queryClient.invalidateQueries({ queryKey: queryKeys.series.details._def })
  // Dispatch this before `setDataOwnerId`. Otherwise a tab in the background, which writes its changes immediately, would
  // replace what another tab has stored for the next viewer.
  store.dispatch(viewerChanged())
  setDataOwnerId(nextId)
  const isStoredByOtherTab = nextId !== '' && isStorageOfDataOwner()
  if (isStoredByOtherTab) storePersistor.reload()
  else handleClearUserCachedData()
}

/** Fetches the current viewer's data again. Call this if the service has newer data. */
export function refreshViewer() {
  // If another tab has signed in the next viewer, the storage already contains their data.
  if (isStorageOfDataOwner()) handleClearUserCachedData()
  store.dispatch(expireProgress('unknown'))
  void queryClient.resetQueries(queriesOf(getDataOwnerId()))
}
