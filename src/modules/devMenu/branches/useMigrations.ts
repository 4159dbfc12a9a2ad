import { useState } from 'react'
import { saveQueryCache } from '@/client/queryCachePersistence'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import { alert } from '@/platform/ui/dialogs'

/** Bridges the time until the shelves tell the new allocation. */
export type Migration = { branchId: number; status: 'pending' | 'complete' }

export function useMigrations() {
  const [migrations, setMigrations] = useState<Record<number, Migration>>({})

  async function migrate(seriesId: number, branchId: number) {
    const mark = (status: Migration['status']) =>
      setMigrations((current) => ({ ...current, [seriesId]: { branchId, status } }))
    mark('pending')
    const call = api.v5.series.migrateToBranch.mutate({ params: { seriesId }, body: { branchId } })
    const answer = await call.catch(() => undefined)
    if (answer?.status !== 200) {
      setMigrations({})
      alert('Error', 'Failed to migrate')
      return
    }
    void queryClient.invalidateQueries({ queryKey: queryKeys.shelves._def })
    // The player would go on with the episodes of the old branch, also after a restart.
    void queryClient.invalidateQueries({ queryKey: queryKeys.series.playlistItems._def })
    saveQueryCache()
    mark('complete')
  }

  return { migrations, migrate }
}
