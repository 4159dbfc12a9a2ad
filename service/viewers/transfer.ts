import { and, desc, eq, inArray } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import { claimedReward } from '@/contract/database/rewards'
import { qnvUserTransferHistory, userDevice } from '@/contract/database/users'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import type { QNVTransferResult } from '@/contract/records/transfer'
import { addCoins } from '../coins/wallet'
import type { DatabaseOrTransaction } from '../database/connect'
import type { Catalogue } from '../series/catalogue'
import { findUnlocked } from '../series/playlist'
import type { Service } from '../service'
import { isAnonymous } from '../signIn/accounts'
import { type Belongings, chooseBelongings, limitProgress, mergeSettings } from './transferRules'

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

async function findBelongings(db: DatabaseOrTransaction, userId: string): Promise<Belongings> {
  const [balance] = await db.select().from(coinsBalance).where(eq(coinsBalance.userId, userId))
  return {
    coins: balance?.coins ?? 0,
    claims: await db.select().from(claimedReward).where(eq(claimedReward.userId, userId)),
    bonuses: await db.select().from(bonusPocket).where(eq(bonusPocket.userId, userId)),
    unlocks: await db
      .select()
      .from(episodeUnlock)
      .where(eq(episodeUnlock.userId, userId))
      .orderBy(desc(episodeUnlock.timestamp), desc(episodeUnlock.id)),
  }
}

const idsOf = (rows: { id: number }[]) => rows.map(({ id }) => id)

/** Moves coins, claimed rewards and unlocked episodes. Returns the number of coins. */
async function moveBelongings({ db, now, from, to }: Transfer) {
  const guest = await findBelongings(db, from)
  const { coins, claims, bonuses, unlocks } = chooseBelongings(guest, await findBelongings(db, to), now)
  await db
    .update(claimedReward)
    .set({ userId: to })
    .where(inArray(claimedReward.id, idsOf(claims)))
  await db
    .update(episodeUnlock)
    .set({ userId: to })
    .where(inArray(episodeUnlock.id, idsOf(unlocks)))
  await db
    .update(bonusPocket)
    .set({ userId: to, updatedAt: now })
    .where(inArray(bonusPocket.id, idsOf(bonuses)))
  if (coins > 0) {
    await db
      .update(coinsBalance)
      .set({ coins: Math.max(0, guest.coins - coins), updatedAt: now })
      .where(eq(coinsBalance.userId, from))
    await addCoins({ db, now, userId: to }, coins)
    await db.insert(coinsPurchase).values({
      userId: to,
      storeTransactionId: `transfer-${from}`,
      coins,
      priceString: '',
      store: 'transfer',
      purchaseDate: now,
      metadata: { transferFromUserId: from },
    })
  }
  return coins
}

/**
 * Moves the progress in each series, unless the account has watched as far itself, and merges the settings of both
 * viewers. Returns the changes.
 */
async function moveProgress({ db, now, from, to }: Transfer, catalogue: Catalogue) {
  const rowsOf = (userId: string) => db.select().from(seriesProgress).where(eq(seriesProgress.userId, userId))
  const own = new Map((await rowsOf(to)).map((row) => [row.seriesId, row]))
  const unlocked = await findUnlocked(db, to)
  const updates = []
  for (const guest of await rowsOf(from)) {
    const account = own.get(guest.seriesId)
    const settings = mergeSettings(guest, account)
    const { progress, lastWatchedNumber } = limitProgress(guest, catalogue.byId.get(guest.seriesId), unlocked)
    if (account && account.maxEpisodeNumberReached >= lastWatchedNumber) {
      await db.update(seriesProgress).set(settings).where(eq(seriesProgress.id, account.id))
      continue
    }
    if (account) await db.delete(seriesProgress).where(eq(seriesProgress.id, account.id))
    await db
      .update(seriesProgress)
      .set({ ...progress, ...settings, userId: to, updatedAt: now })
      .where(eq(seriesProgress.id, guest.id))
    updates.push({
      seriesId: String(guest.seriesId),
      beforeMaxUnlocked: account?.maxEpisodeNumberReached ?? 0,
      afterMaxUnlocked: progress.maxEpisodeNumberReached,
    })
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
    const amount = await moveBelongings(transfer)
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
