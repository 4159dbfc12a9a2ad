import type { QueryKey } from '@tanstack/react-query'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { getDataOwnerId, isStorageOwnedBy, setDataOwnerId } from '@/state/dataOwner'
import { reportError } from '@/state/reportError'
import { expireProgress } from '@/state/slices/sessionSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store, storePersistor } from '@/state/store'
import { queryClient } from './serviceClient'

async function clearStorageFor(nextId: string) {
  setDataOwnerId(nextId)
  // Tabs only write while the stored id is their viewer's, so this stops the other tabs.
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
 * features reset theirs. Without an id, the viewer stays but the service has newer data: their queries are reset.
 */
export async function handleViewerChange(nextId = getDataOwnerId()) {
  const previousId = getDataOwnerId()
  // If another tab has already cleared the storage, it may contain the next viewer's data. A sign-out always clears it.
  const isClearedByOtherTab =
    nextId !== '' && !isStorageOwnedBy(previousId) && (nextId === previousId || isStorageOwnedBy(nextId))
  if (!isClearedByOtherTab) await clearStorageFor(nextId)

  const theirQueries = {
    predicate: ({ queryKey }: { queryKey: QueryKey }) => !previousId || queryKey.includes(previousId),
  }
  if (nextId === previousId) {
    storePersistor.writeAll()
    store.dispatch(expireProgress('unknown'))
    void queryClient.resetQueries(theirQueries)
  } else {
    queryClient.removeQueries(theirQueries)
    store.dispatch(viewerChanged())
    if (isClearedByOtherTab) {
      setDataOwnerId(nextId)
      storePersistor.reload()
    }
  }
}
