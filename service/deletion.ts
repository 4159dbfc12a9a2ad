import { eq, inArray, or } from 'drizzle-orm'
import { qnvUserTransferHistory } from '@/contract/database/users'
import type { Service } from './service'
import { viewerTables } from './viewerTables'

/** Leaves nothing of a viewer, nor of the anonymous accounts whose belongings they took over. */
export async function deleteViewer({ database, accounts, viewers }: Service, viewerId: string) {
  await database.transaction(async (db) => {
    const earlier = await db
      .select({ id: qnvUserTransferHistory.sourceUserId })
      .from(qnvUserTransferHistory)
      .where(eq(qnvUserTransferHistory.targetUserId, viewerId))
    const ids = [viewerId, ...earlier.map(({ id }) => id)]
    for (const { table, columns } of viewerTables) {
      await db.delete(table).where(or(...columns.map((column) => inArray(column, ids))))
    }
    // Last: if it fails, everything is still there, and so is the account that can ask again.
    await accounts.delete(ids)
  })
  // A known token is good without its account: whatever the app still sends would be kept anew.
  viewers.clear()
}
