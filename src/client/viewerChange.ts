import type { QueryKey } from '@tanstack/react-query'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { reportError } from '@/state/reportError'
import { markProgressAsUntold } from '@/state/slices/sessionSlice'
import { viewerChanged } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { queryClient } from './serviceClient'

/** Whose data this device holds. Kept beside them, as a run may end before its next viewer is known. */
let viewerId = localStorage.get('viewerId') ?? ''

export const getViewerId = () => viewerId

/**
 * The one place that knows when what is held of a viewer counts no more. With the id of another viewer all of it
 * goes, in memory and in storage, and the action `viewerChanged` tells every feature. Without one the same viewer
 * stays, but the service knows better than the device: what is in use is asked for again.
 */
export async function handleViewerChange(nextId = viewerId) {
  const lastId = viewerId
  viewerId = nextId
  try {
    await handleClearUserCachedData()
  } catch (error) {
    reportError({ name: 'ViewerChangeError', error })
  }
  localStorage.save('viewerId', nextId)

  const held = { predicate: ({ queryKey }: { queryKey: QueryKey }) => !lastId || queryKey.includes(lastId) }
  if (nextId === lastId) {
    void queryClient.resetQueries(held)
    store.dispatch(markProgressAsUntold())
  } else {
    queryClient.removeQueries(held)
    store.dispatch(viewerChanged())
  }
}
