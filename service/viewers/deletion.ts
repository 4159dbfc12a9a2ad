import { eq, inArray, or } from 'drizzle-orm'
import type { FastifyRequest } from 'fastify'
import { qnvUserTransferHistory } from '@/contract/database/users'
import { viewerTables } from '../database/viewerTables'
import { HttpError } from '../http/httpError'
import type { Service } from '../service'
import { emailLink } from './emailVerification'

/**
 * Keeps requests from storing data while their viewer's account is being deleted: waits for requests in progress, and
 * rejects later ones.
 */
export function createDeletions() {
  const inProgress = new Map<FastifyRequest, Promise<unknown>>()
  const deletedIds = new Set<string>()
  const rejectDeleted = (viewerId: string | undefined) => {
    if (viewerId !== undefined && deletedIds.has(viewerId))
      throw new HttpError(401, 'The account is deleted.')
  }
  return {
    rejectDeleted,
    /** Runs the handler of a request, unless its viewer was deleted after the request had arrived. */
    run: async <T>(request: FastifyRequest, handle: () => Promise<T>) => {
      rejectDeleted(request.viewer?.id)
      const result = handle()
      inProgress.set(request, result)
      return result.finally(() => inProgress.delete(request))
    },
    /** Waits for the viewer's other requests to finish, then calls `deleteAll`. */
    delete: async (request: FastifyRequest, viewerId: string, deleteAll: () => Promise<void>) => {
      rejectDeleted(viewerId)
      deletedIds.add(viewerId)
      const isOther = (other: FastifyRequest) => other !== request && other.viewer?.id === viewerId
      await Promise.allSettled([...inProgress].map(([other, result]) => isOther(other) && result))
      await deleteAll().catch((error) => {
        deletedIds.delete(viewerId)
        throw error
      })
    },
  }
}
export type Deletions = ReturnType<typeof createDeletions>

/** Deletes a viewer's account, data and e-mails, and those of anonymous viewers who were merged into the account. */
export async function deleteViewer({ database, accounts, outbox, viewers }: Service, viewerId: string) {
  const account = await accounts.findById(viewerId)
  // A request that is being authenticated may still insert the viewer. Wait for it, so that this row is deleted too.
  await Promise.allSettled(viewers.values())
  const addresses = await database.transaction(async (db) => {
    const earlier = await db
      .select({ id: qnvUserTransferHistory.sourceUserId })
      .from(qnvUserTransferHistory)
      .where(eq(qnvUserTransferHistory.targetUserId, viewerId))
    const ids = [viewerId, ...earlier.map(({ id }) => id)]
    const links = await db
      .select({ email: emailLink.email })
      .from(emailLink)
      .where(inArray(emailLink.userId, ids))
    for (const { table, columns } of viewerTables) {
      await db.delete(table).where(or(...columns.map((column) => inArray(column, ids))))
    }
    // Delete the accounts last. If that fails, the transaction restores all rows and the viewer can try again.
    await accounts.delete(ids)
    return [account, ...links].flatMap((row) => row?.email ?? [])
  })
  outbox.deleteMailsTo(addresses)
  // Clear the cache of verified ID tokens, so that the deleted viewer's token is rejected.
  viewers.clear()
}
