import { and, desc, eq, gt, inArray, lt, notInArray, sql } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import { claimedReward } from '@/contract/database/rewards'
import { qnvUserTransferHistory, userDevice } from '@/contract/database/users'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import type { QNVTransferResult } from '@/contract/records/transfer'
import { isAnonymous } from './accounts'
import { type Catalogue, findEpisode } from './catalogue'
import { addCoins } from './coins/wallet'
import type { Connection } from './database/connection'
import type { Service } from './service'
import { findLastOpen, findUnlocked } from './viewing'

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

/**
 * Each reward counts once: what the second claim brought stays behind with it, in coins or, once they are spent, in
 * the episodes bought last. What is more than that in the last of them comes along in coins.
 */
async function moveCoinsAndUnlocks({ db, now, from, to }: Transfer) {
  const doubled = await moveClaims({ db, now, from, to })
  const doubledNames = doubled.map(({ name }) => name)
  const doubledCoins = doubled.reduce((sum, { coins }) => sum + coins, 0)
  const [source] = await db.select().from(coinsBalance).where(eq(coinsBalance.userId, from))
  const balance = source?.coins ?? 0
  const pockets = await db
    .select({ spent: bonusPocket.redeemedBonus })
    .from(bonusPocket)
    .where(and(eq(bonusPocket.userId, from), inArray(bonusPocket.source, doubledNames)))
  const doubledSpent = pockets.reduce((sum, { spent }) => sum + spent, Math.max(0, doubledCoins - balance))
  const change = await moveUnlocks({ db, now, from, to }, doubledSpent)

  const amount = Math.max(0, balance - doubledCoins) + change
  if (amount > 0) {
    await db
      .update(coinsBalance)
      .set({ coins: Math.max(0, balance - amount), updatedAt: now })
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
        notInArray(bonusPocket.source, doubledNames),
      ),
    )
  return amount
}

/**
 * Episodes that both have unlocked stay with both, and so do the latest ones until they are worth the debt. Gives
 * what they are worth beyond it.
 */
async function moveUnlocks({ db, from, to }: Transfer, debt: number) {
  const owned = await findUnlocked(db, to)
  const bought = await db
    .select()
    .from(episodeUnlock)
    .where(and(eq(episodeUnlock.userId, from), eq(episodeUnlock.unlockType, 'coins')))
    .orderBy(desc(episodeUnlock.timestamp), desc(episodeUnlock.id))
  const worth = (unlocks: typeof bought) => unlocks.reduce((sum, { cost }) => sum + cost, 0)
  const due = Math.max(0, debt - worth(bought.filter(({ episodeId }) => owned.has(episodeId))))
  const kept: typeof bought = []
  for (const unlock of bought) {
    if (worth(kept) < due && !owned.has(unlock.episodeId)) kept.push(unlock)
  }
  await db
    .update(episodeUnlock)
    .set({ userId: to })
    .where(
      and(
        eq(episodeUnlock.userId, from),
        notInArray(
          episodeUnlock.id,
          kept.map(({ id }) => id),
        ),
        sql`not exists (select 1 from ${episodeUnlock} as own where own.user_id = ${to}
          and own.episode_id = ${episodeUnlock.episodeId} and own.unlock_type = ${episodeUnlock.unlockType})`,
      ),
    )
  return Math.max(0, worth(kept) - due)
}

/** For each series the one who got further wins, as far as they may still watch. */
async function moveProgress({ db, now, from, to }: Transfer, catalogue: Catalogue) {
  const rowsOf = (userId: string) => db.select().from(seriesProgress).where(eq(seriesProgress.userId, userId))
  const own = new Map((await rowsOf(to)).map((row) => [row.seriesId, row]))
  const unlocked = await findUnlocked(db, to)
  const updates = []
  for (const row of await rowsOf(from)) {
    const branch = catalogue.byId.get(row.seriesId)?.branches.find(({ id }) => id === row.branchId)
    const left = findEpisode(branch, row.currentEpisodeId)
    const episode = branch && left && findLastOpen(branch, unlocked, left.number)
    const isCutShort = episode !== undefined && episode !== left
    const reached = isCutShort ? episode.number : row.maxEpisodeNumberReached

    const before = own.get(row.seriesId)
    const beforeMaxUnlocked = before?.maxEpisodeNumberReached ?? 0
    if (before && beforeMaxUnlocked >= reached) continue
    if (before) await db.delete(seriesProgress).where(eq(seriesProgress.id, before.id))
    await db
      .update(seriesProgress)
      .set({
        userId: to,
        isAutoUnlock: before?.isAutoUnlock ?? row.isAutoUnlock,
        maxEpisodeNumberReached: reached,
        ...(isCutShort && { currentEpisodeId: episode.id, currentPosition: 0, isCompleted: false }),
        updatedAt: now,
      })
      .where(eq(seriesProgress.id, row.id))
    updates.push({ seriesId: String(row.seriesId), beforeMaxUnlocked, afterMaxUnlocked: reached })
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
    const amount = await moveCoinsAndUnlocks(transfer)
    const progressUpdates = await moveProgress(transfer, service.catalogue)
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
