import { eq, inArray, or } from 'drizzle-orm'
import { qnvUserTransferHistory } from '@/contract/database/users'
import { emailLink } from './emailLinks'
import type { Service } from './service'
import { viewerTables } from './viewerTables'

/** Leaves nothing of a viewer, nor of the anonymous accounts whose belongings they took over. */
export async function deleteViewer({ database, accounts, outbox, viewers }: Service, viewerId: string) {
  const account = await accounts.withId(viewerId)
  // Each adds its viewer to the database.
  await Promise.allSettled(viewers.values())
  const addresses = await database.transaction(async (db) => {
    const earlier = await db
      .select({ id: qnvUserTransferHistory.sourceUserId })
      .from(qnvUserTransferHistory)
      .where(eq(qnvUserTransferHistory.targetUserId, viewerId))
    const ids = [viewerId, ...earlier.map(({ id }) => id)]
    const mailed = await db
      .select({ email: emailLink.email })
      .from(emailLink)
      .where(inArray(emailLink.userId, ids))
    for (const { table, columns } of viewerTables) {
      await db.delete(table).where(or(...columns.map((column) => inArray(column, ids))))
    }
    // Last: if it fails, everything is still there, and so is the account that can ask again.
    await accounts.delete(ids)
    return [account, ...mailed].flatMap((row) => row?.email ?? [])
  })
  outbox.deleteMailsTo(addresses)
  // A known token is good without its account: whatever the app still sends would be kept anew.
  viewers.clear()
}
