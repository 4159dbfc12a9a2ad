import type { QueryKey } from '@tanstack/react-query'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { reportError } from '@/state/reportError'
import { expireProgress } from '@/state/slices/sessionSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store, storePersistor } from '@/state/store'
import { getViewerId, isStoredFor, setViewerId } from '@/state/viewerId'
import { queryClient } from './serviceClient'

export { getViewerId }

async function makeRoomFor(nextId: string) {
  setViewerId(nextId)
  // Other tabs leave the storage alone from here on.
  localStorage.remove('viewerId')
  try {
    await handleClearUserCachedData()
  } catch (error) {
    reportError({ name: 'ViewerChangeError', error })
  }
  localStorage.save('viewerId', nextId)
}

/**
 * The one place that knows when what is held of a viewer counts no more. With the id of another viewer all of it
 * goes, in memory and in storage, and the action `viewerChanged` tells every feature. Without one the same viewer
 * stays, but the service knows better than the device: what is in use is asked for again.
 */
export async function handleViewerChange(nextId = getViewerId()) {
  const lastId = getViewerId()
  // Another tab has made room for the next viewer, and may have stored what is theirs. Who signs out leaves nothing.
  const isDoneElsewhere = nextId !== '' && !isStoredFor(lastId) && (nextId === lastId || isStoredFor(nextId))
  if (!isDoneElsewhere) await makeRoomFor(nextId)

  const held = { predicate: ({ queryKey }: { queryKey: QueryKey }) => !lastId || queryKey.includes(lastId) }
  if (nextId === lastId) {
    storePersistor.writeAnew()
    store.dispatch(expireProgress('unknown'))
    void queryClient.resetQueries(held)
  } else {
    queryClient.removeQueries(held)
    store.dispatch(viewerChanged())
    if (isDoneElsewhere) {
      setViewerId(nextId)
      storePersistor.follow()
    }
  }
}
