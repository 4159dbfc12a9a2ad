import { and, asc, eq, gt, lt, sql } from 'drizzle-orm'
import { bonusPocket, coinsBalance } from '@/contract/database/wallet'
import type { WalletBalance } from '@/contract/records/wallet'
import type { DatabaseOrTransaction } from '../database/connect'

interface Owner {
  db: DatabaseOrTransaction
  now: Date
  userId: string
}

/** Returns the bonus grants that have coins left and have not expired, sorted by their expiry date. */
const listBonusPockets = ({ db, now, userId }: Owner) =>
  db
    .select({
      id: bonusPocket.id,
      left: sql<number>`${bonusPocket.initialBonus} - ${bonusPocket.redeemedBonus}`,
    })
    .from(bonusPocket)
    .where(
      and(
        eq(bonusPocket.userId, userId),
        gt(bonusPocket.expires, now),
        lt(bonusPocket.redeemedBonus, bonusPocket.initialBonus),
      ),
    )
    .orderBy(asc(bonusPocket.expires), asc(bonusPocket.id))

async function loadWallet(owner: Owner) {
  const [balance] = await owner.db
    .select({ coins: coinsBalance.coins })
    .from(coinsBalance)
    .where(eq(coinsBalance.userId, owner.userId))
  const pockets = await listBonusPockets(owner)
  const bonus = pockets.reduce((sum, { left }) => sum + left, 0)
  return { pockets, bonus, coinsBalance: balance?.coins ?? 0 }
}

export async function readWallet(owner: Owner): Promise<WalletBalance> {
  const { coinsBalance, bonus } = await loadWallet(owner)
  return { coinsBalance, bonus }
}

export const addCoins = ({ db, now, userId }: Owner, coins: number) =>
  db
    .insert(coinsBalance)
    .values({ userId, coins, updatedAt: now })
    .onConflictDoUpdate({
      target: coinsBalance.userId,
      set: { coins: sql`${coinsBalance.coins} + ${coins}`, updatedAt: now },
    })

export const addBonus = (
  { db, now, userId }: Owner,
  grant: { bonus: number; lastsMs: number; source: string },
) =>
  db.insert(bonusPocket).values({
    userId,
    initialBonus: grant.bonus,
    source: grant.source,
    expires: new Date(now.getTime() + grant.lastsMs),
    createdAt: now,
    updatedAt: now,
  })

/**
 * Pays with bonus coins first, then with coins. Returns false if the wallet doesn't have enough. Call it in a
 * transaction, or simultaneous requests could spend the same coins.
 */
export async function spend(owner: Owner, cost: number) {
  const { db, now, userId } = owner
  const { pockets, bonus, coinsBalance: coins } = await loadWallet(owner)
  if (coins + bonus < cost) return false
  let remaining = cost
  for (const { id, left } of pockets) {
    const paid = Math.min(left, remaining)
    if (!paid) break
    remaining -= paid
    await db
      .update(bonusPocket)
      .set({ redeemedBonus: sql`${bonusPocket.redeemedBonus} + ${paid}`, updatedAt: now })
      .where(eq(bonusPocket.id, id))
  }
  if (remaining) {
    await db
      .update(coinsBalance)
      .set({ coins: coins - remaining, updatedAt: now })
      .where(eq(coinsBalance.userId, userId))
  }
  return true
}
