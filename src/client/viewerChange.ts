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

async function clearStorageFor(nextId: string) {
  setDataOwnerId(nextId)
  // Other browser tabs stop writing as soon as `viewerId` is no longer the id of their viewer.
  localStorage.remove('viewerId')
  try {
    await handleClearUserCachedData()
  } catch (error) {
    reportError({ name: 'ViewerChangeError', error })
  }
  localStorage.save('viewerId', nextId)
}

/**
 * With a new id, removes the previous viewer's data from memory and storage, and dispatches `viewerChanged` so that
 * features reset their own data. Without an id, keeps the viewer and resets their queries, because the service has
 * newer data.
 */
export async function handleViewerChange(nextId = getDataOwnerId()) {
  const previousId = getDataOwnerId()
  // Don't clear the storage if another tab has already done so, because it may contain the next viewer's data by now.
  // After a sign-out `nextId` is empty, and the storage is always cleared.
  const isClearedByOtherTab =
    nextId !== '' && !isStorageOwnedBy(previousId) && (nextId === previousId || isStorageOwnedBy(nextId))

  const theirQueries = {
    predicate: ({ queryKey }: { queryKey: QueryKey }) => !previousId || queryKey.includes(previousId),
  }
  if (nextId === previousId) {
    if (!isClearedByOtherTab) await clearStorageFor(nextId)
    storePersistor.writeMissing()
    store.dispatch(expireProgress('unknown'))
    void queryClient.resetQueries(theirQueries)
    return
  }
  queryClient.removeQueries(theirQueries)
  // Other responses can depend on the viewer's A/B tests. An open player needs the details of its series, so refetch
  // these instead of removing them.
  queryClient.removeQueries({ type: 'inactive' })
  void queryClient.invalidateQueries({ queryKey: queryKeys.series.details._def })
  // Reset the store before the storage belongs to the next viewer. Otherwise this tab would write the reset fields, and
  // replace what another tab has stored for that viewer.
  store.dispatch(viewerChanged())
  if (isClearedByOtherTab) {
    setDataOwnerId(nextId)
    storePersistor.reload()
  } else {
    await clearStorageFor(nextId)
    storePersistor.writeMissing()
  }
}
