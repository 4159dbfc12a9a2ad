import { and, asc, eq, gt, lt, sql } from 'drizzle-orm'
import { bonusPocket, coinsBalance } from '@/contract/database/wallet'
import type { WalletBalance } from '@/contract/records/wallet'
import type { Connection } from '../database/connection'

interface Owner {
  db: Connection
  now: Date
  userId: string
}

/** Bonus grants with something left, the one that expires soonest first. */
const openPockets = ({ db, now, userId }: Owner) =>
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

async function openWallet(owner: Owner) {
  const [balance] = await owner.db
    .select({ coins: coinsBalance.coins })
    .from(coinsBalance)
    .where(eq(coinsBalance.userId, owner.userId))
  const pockets = await openPockets(owner)
  const bonus = pockets.reduce((sum, { left }) => sum + left, 0)
  return { pockets, bonus, coinsBalance: balance?.coins ?? 0 }
}

export async function readWallet(owner: Owner): Promise<WalletBalance> {
  const { coinsBalance, bonus } = await openWallet(owner)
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
 * Takes a price out of the wallet, bonus coins first; false, and nothing taken, when it holds too little.
 * To be called in a transaction: what it reads must still hold when it writes.
 */
export async function spend(owner: Owner, cost: number) {
  const { db, now, userId } = owner
  const { pockets, bonus, coinsBalance: coins } = await openWallet(owner)
  if (coins + bonus < cost) return false
  let due = cost
  for (const { id, left } of pockets) {
    const taken = Math.min(left, due)
    if (!taken) break
    due -= taken
    await db
      .update(bonusPocket)
      .set({ redeemedBonus: sql`${bonusPocket.redeemedBonus} + ${taken}`, updatedAt: now })
      .where(eq(bonusPocket.id, id))
  }
  if (due) {
    await db
      .update(coinsBalance)
      .set({ coins: coins - due, updatedAt: now })
      .where(eq(coinsBalance.userId, userId))
  }
  return true
}
