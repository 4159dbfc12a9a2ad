import { and, eq, gt, lt, notInArray, sql } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import { claimedReward } from '@/contract/database/rewards'
import { qnvUserTransferHistory, userDevice } from '@/contract/database/users'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import type { QNVTransferResult } from '@/contract/records/transfer'
import { isAnonymous } from './accounts'
import { addCoins } from './coins/wallet'
import type { Connection } from './database/connection'
import type { Service } from './service'

interface Transfer {
  db: Connection
  now: Date
  from: string
  to: string
}

const nothing = (message: string): QNVTransferResult => ({
  coins: { success: false, message, amount: 0, transferId: '' },
  progress: { success: false, message, progressUpdates: [] },
})

/** Gives the claims that stay behind: of rewards that the other one has had as well. */
async function moveClaims({ db, from, to }: Transfer) {
  await db
    .update(claimedReward)
    .set({ userId: to })
    .where(
      and(
        eq(claimedReward.userId, from),
        sql`not exists (select 1 from ${claimedReward} as own where own.user_id = ${to}
          and own.name = ${claimedReward.name})`,
      ),
    )
  return db.select().from(claimedReward).where(eq(claimedReward.userId, from))
}

/** Each reward counts once: what the second claim brought stays behind with it. */
async function moveCoins({ db, now, from, to }: Transfer) {
  const doubled = await moveClaims({ db, now, from, to })
  const [source] = await db.select().from(coinsBalance).where(eq(coinsBalance.userId, from))
  const balance = source?.coins ?? 0
  const amount = Math.max(0, balance - doubled.reduce((sum, { coins }) => sum + coins, 0))
  if (amount > 0) {
    await db
      .update(coinsBalance)
      .set({ coins: balance - amount, updatedAt: now })
      .where(eq(coinsBalance.userId, from))
    await addCoins({ db, now, userId: to }, amount)
    await db.insert(coinsPurchase).values({
      userId: to,
      storeTransactionId: `transfer-${from}`,
      coins: amount,
      priceString: '',
      store: 'transfer',
      purchaseDate: now,
      metadata: { transferFromUserId: from },
    })
  }
  await db
    .update(bonusPocket)
    .set({ userId: to, updatedAt: now })
    .where(
      and(
        eq(bonusPocket.userId, from),
        gt(bonusPocket.expires, now),
        lt(bonusPocket.redeemedBonus, bonusPocket.initialBonus),
        notInArray(
          bonusPocket.source,
          doubled.map(({ name }) => name),
        ),
      ),
    )
  return amount
}

/** Episodes that both have unlocked stay with both. */
const moveUnlocks = ({ db, from, to }: Transfer) =>
  db
    .update(episodeUnlock)
    .set({ userId: to })
    .where(
      and(
        eq(episodeUnlock.userId, from),
        sql`not exists (select 1 from ${episodeUnlock} as own where own.user_id = ${to}
          and own.episode_id = ${episodeUnlock.episodeId} and own.unlock_type = ${episodeUnlock.unlockType})`,
      ),
    )

/** For each series the one who got further wins. */
async function moveProgress({ db, now, from, to }: Transfer) {
  const rowsOf = (userId: string) => db.select().from(seriesProgress).where(eq(seriesProgress.userId, userId))
  const own = new Map((await rowsOf(to)).map((row) => [row.seriesId, row]))
  const updates = []
  for (const row of await rowsOf(from)) {
    const before = own.get(row.seriesId)
    const beforeMaxUnlocked = before?.maxEpisodeNumberReached ?? 0
    if (before && beforeMaxUnlocked >= row.maxEpisodeNumberReached) continue
    if (before) await db.delete(seriesProgress).where(eq(seriesProgress.id, before.id))
    await db
      .update(seriesProgress)
      .set({ userId: to, isAutoUnlock: before?.isAutoUnlock ?? row.isAutoUnlock, updatedAt: now })
      .where(eq(seriesProgress.id, row.id))
    updates.push({
      seriesId: String(row.seriesId),
      beforeMaxUnlocked,
      afterMaxUnlocked: row.maxEpisodeNumberReached,
    })
  }
  return updates
}

/** Hands an anonymous viewer's belongings to the account that the same device has signed in to, once. */
export async function transferUser(
  service: Service,
  { from, to, deviceId }: { from: string; to: string; deviceId: string },
) {
  const { accounts, database } = service
  const now = service.now()
  const account = await accounts.withId(from)
  return database.transaction(async (db) => {
    const isOfDevice = and(eq(userDevice.userId, from), eq(userDevice.deviceId, deviceId))
    const [device] = await db.select({ id: userDevice.id }).from(userDevice).where(isOfDevice)
    if (from === to || !device || !account || !isAnonymous(account)) {
      return { success: false, result: nothing('Not an anonymous account of this device') }
    }
    const history = qnvUserTransferHistory
    const [earlier] = await db.select().from(history).where(eq(history.sourceUserId, from))
    // Who asks again hasn't had the answer.
    if (earlier?.targetUserId === to) return { success: true, result: earlier.result as QNVTransferResult }
    if (earlier) return { success: false, result: nothing('Transferred before') }

    const transfer = { db, now, from, to }
    const amount = await moveCoins(transfer)
    await moveUnlocks(transfer)
    const progressUpdates = await moveProgress(transfer)
    const [entry] = await db
      .insert(history)
      .values({ sourceUserId: from, targetUserId: to, trigger: 'sign-in', createdAt: now })
      .returning({ id: history.id })
    const result: QNVTransferResult = {
      coins: { success: true, message: 'Transferred', amount, transferId: String(entry?.id) },
      progress: { success: true, message: 'Transferred', progressUpdates },
    }
    await db.update(history).set({ result }).where(eq(history.sourceUserId, from))
    return { success: true, result }
  })
}
