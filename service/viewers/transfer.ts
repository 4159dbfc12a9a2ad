import { and, desc, eq, gt, inArray, lt, notInArray, sql } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import { claimedReward } from '@/contract/database/rewards'
import { qnvUserTransferHistory, userDevice } from '@/contract/database/users'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import type { QNVTransferResult } from '@/contract/records/transfer'
import { addCoins } from '../coins/wallet'
import type { DatabaseOrTransaction } from '../database/connect'
import { type Catalogue, findEpisode } from '../series/catalogue'
import { findLastUnlocked, findUnlocked } from '../series/playlist'
import type { Service } from '../service'
import { isAnonymous } from '../signIn/accounts'

interface Transfer {
  db: DatabaseOrTransaction
  now: Date
  from: string
  to: string
}

const failure = (message: string): QNVTransferResult => ({
  coins: { success: false, message, amount: 0, transferId: '' },
  progress: { success: false, message, progressUpdates: [] },
})

/** Moves claimed rewards. Returns those that can't be moved, because both viewers have claimed the same reward. */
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
 * If both viewers have claimed the same reward, the account must not get its coins twice. So the coins of the duplicate
 * claim stay with the anonymous viewer. If they are already spent, that viewer keeps the episodes bought last instead.
 */
async function moveCoinsAndUnlocks({ db, now, from, to }: Transfer) {
  const duplicates = await moveClaims({ db, now, from, to })
  const duplicateNames = duplicates.map(({ name }) => name)
  const duplicateCoins = duplicates.reduce((sum, { coins }) => sum + coins, 0)
  const [source] = await db.select().from(coinsBalance).where(eq(coinsBalance.userId, from))
  const balance = source?.coins ?? 0
  const pockets = await db
    .select({ spent: bonusPocket.redeemedBonus })
    .from(bonusPocket)
    .where(and(eq(bonusPocket.userId, from), inArray(bonusPocket.source, duplicateNames)))
  const spentDuplicates = pockets.reduce(
    (sum, { spent }) => sum + spent,
    Math.max(0, duplicateCoins - balance),
  )
  const change = await moveUnlocks({ db, now, from, to }, spentDuplicates)

  const amount = Math.max(0, balance - duplicateCoins) + change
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
        notInArray(bonusPocket.source, duplicateNames),
      ),
    )
  return amount
}

/**
 * Moves unlocked episodes, except those that both viewers have unlocked. `debt` is how many coins from duplicate claims
 * the anonymous viewer has spent. To make up for them, the episodes bought last aren't moved either. If these cost more
 * than the debt, returns the difference.
 */
async function moveUnlocks({ db, from, to }: Transfer, debt: number) {
  const owned = await findUnlocked(db, to)
  const bought = await db
    .select()
    .from(episodeUnlock)
    .where(and(eq(episodeUnlock.userId, from), eq(episodeUnlock.unlockType, 'coins')))
    .orderBy(desc(episodeUnlock.timestamp), desc(episodeUnlock.id))
  const sumCosts = (unlocks: typeof bought) => unlocks.reduce((sum, { cost }) => sum + cost, 0)
  const remainingDebt = Math.max(0, debt - sumCosts(bought.filter(({ episodeId }) => owned.has(episodeId))))
  const notMoved: typeof bought = []
  for (const unlock of bought) {
    if (sumCosts(notMoved) < remainingDebt && !owned.has(unlock.episodeId)) notMoved.push(unlock)
  }
  await db
    .update(episodeUnlock)
    .set({ userId: to })
    .where(
      and(
        eq(episodeUnlock.userId, from),
        notInArray(
          episodeUnlock.id,
          notMoved.map(({ id }) => id),
        ),
        sql`not exists (select 1 from ${episodeUnlock} as own where own.user_id = ${to}
          and own.episode_id = ${episodeUnlock.episodeId} and own.unlock_type = ${episodeUnlock.unlockType})`,
      ),
    )
  return Math.max(0, sumCosts(notMoved) - remainingDebt)
}

/**
 * For each series, the account gets the progress of the viewer who got further. If that episode is locked for the
 * account, its progress moves back to the last unlocked episode.
 */
async function moveProgress({ db, now, from, to }: Transfer, catalogue: Catalogue) {
  const rowsOf = (userId: string) => db.select().from(seriesProgress).where(eq(seriesProgress.userId, userId))
  const own = new Map((await rowsOf(to)).map((row) => [row.seriesId, row]))
  const unlocked = await findUnlocked(db, to)
  const updates = []
  for (const row of await rowsOf(from)) {
    const branch = catalogue.byId.get(row.seriesId)?.branches.find(({ id }) => id === row.branchId)
    const lastWatched = findEpisode(branch, row.currentEpisodeId)
    const episode = branch && lastWatched && findLastUnlocked(branch, unlocked, lastWatched.number)
    const isMovedBack = episode !== undefined && episode !== lastWatched
    const reached = isMovedBack ? episode.number : row.maxEpisodeNumberReached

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
        ...(isMovedBack && { currentEpisodeId: episode.id, currentPosition: 0, isCompleted: false }),
        updatedAt: now,
      })
      .where(eq(seriesProgress.id, row.id))
    updates.push({ seriesId: String(row.seriesId), beforeMaxUnlocked, afterMaxUnlocked: reached })
  }
  return updates
}

/** After a sign-in, moves the coins, episodes and progress of the device's anonymous viewer to the account. */
export async function transferUser(
  service: Service,
  { from, to, deviceId }: { from: string; to: string; deviceId: string },
) {
  const { accounts, database } = service
  const now = service.now()
  const account = await accounts.findById(from)
  return database.transaction(async (db) => {
    const isOnDevice = and(eq(userDevice.userId, from), eq(userDevice.deviceId, deviceId))
    const [device] = await db.select({ id: userDevice.id }).from(userDevice).where(isOnDevice)
    if (from === to || !device || !account || !isAnonymous(account)) {
      return { success: false, result: failure('Not an anonymous account of this device') }
    }
    const history = qnvUserTransferHistory
    const [earlier] = await db.select().from(history).where(eq(history.sourceUserId, from))
    // The app repeats the request if it got no response. Return the stored result, and move nothing again.
    if (earlier?.targetUserId === to) return { success: true, result: earlier.result as QNVTransferResult }
    if (earlier) return { success: false, result: failure('Transferred before') }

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
