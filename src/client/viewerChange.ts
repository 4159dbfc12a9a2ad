import type { QueryKey } from '@tanstack/react-query'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { getDataOwnerId, isStorageOwnedBy, setDataOwnerId } from '@/state/dataOwner'
import { reportError } from '@/state/reportError'
import { expireProgress } from '@/state/slices/sessionSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store, storePersistor } from '@/state/store'
import { queryKeys } from './queryKeys'
import { queryClient } from './serviceClient'

/** Clears the stored viewer data, and then writes the store's state again as the data of this user. */
async function resetStorageFor(userId: string) {
  setDataOwnerId(userId)
  // Other browser tabs stop writing as soon as `viewerId` is no longer the id of their viewer.
  localStorage.remove('viewerId')
  try {
    await handleClearUserCachedData()
  } catch (error) {
    reportError({ name: 'ViewerChangeError', error })
  }
  localStorage.save('viewerId', userId)
  storePersistor.writeMissing()
}

const queriesOf = (userId: string) => ({
  predicate: ({ queryKey }: { queryKey: QueryKey }) => !userId || queryKey.includes(userId),
})

/**
 * Removes the previous viewer's data from memory and storage, and dispatches `viewerChanged` so that features reset
 * their own data. `nextId` is empty after a sign-out.
 */
export async function changeViewer(nextId: string) {
  queryClient.removeQueries(queriesOf(getDataOwnerId()))
  // Other responses can depend on the viewer's A/B tests. An open player needs the details of its series, so refetch
  // these instead of removing them.
  queryClient.removeQueries({ type: 'inactive' })
  void queryClient.invalidateQueries({ queryKey: queryKeys.series.details._def })
  // Reset the store before the storage belongs to the next viewer. Otherwise this tab would write the reset fields, and
  // replace what another tab has stored for that viewer.
  store.dispatch(viewerChanged())
  const isStoredByOtherTab = nextId !== '' && isStorageOwnedBy(nextId)
  if (isStoredByOtherTab) {
    setDataOwnerId(nextId)
    storePersistor.reload()
  } else {
    await resetStorageFor(nextId)
  }
}

/** Fetches the current viewer's data again. Call this if the service has newer data. */
export async function refreshViewer() {
  const userId = getDataOwnerId()
  // If another tab has signed in the next viewer, the storage already contains their data.
  if (isStorageOwnedBy(userId)) await resetStorageFor(userId)
  store.dispatch(expireProgress('unknown'))
  void queryClient.resetQueries(queriesOf(userId))
}
