import { useState } from 'react'
import { saveQueryCache } from '@/client/queryCachePersistence'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { alert } from '@/platform/ui/dialogs'

/**
 * A tester's switch to another content branch of a series. Shown until the refetched shelves contain the new branch.
 */
export type Migration = { branchId: number; status: 'pending' | 'complete' }

export function useMigrations() {
  const [migrations, setMigrations] = useState<Record<number, Migration>>({})

  async function migrate(seriesId: number, branchId: number) {
    const mark = (status: Migration['status']) =>
      setMigrations((current) => ({ ...current, [seriesId]: { branchId, status } }))
    mark('pending')
    const call = api.v5.series.migrateToBranch.mutate({ params: { seriesId }, body: { branchId } })
    const response = await call.catch(() => undefined)
    if (response?.status !== 200) {
      setMigrations({})
      alert('Error', 'Failed to migrate')
      return
    }
    void queryClient.invalidateQueries({ queryKey: queryKeys.shelves._def })
    // Refetch the episodes as well, or the player would still show those of the previous content branch, even after a
    // restart.
    void queryClient.invalidateQueries({ queryKey: queryKeys.series.playlistItems._def })
    saveQueryCache()
    mark('complete')
  }

  return { migrations, migrate }
}
