import { desc, eq } from 'drizzle-orm'
import { episode } from '@/contract/database/episodes'
import { bonusPocket, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import type { LanguageCode } from '@/contract/languageCodes'
import type { BonusHistoryEntry, PurchaseHistoryEntry, UnlockedEpisodeEntry } from '@/contract/records/wallet'
import type { DatabaseOrTransaction } from '../database/connect'
import type { Catalogue } from '../series/catalogue'

// All functions in this file return the newest entry first.

export async function listPurchases(
  db: DatabaseOrTransaction,
  userId: string,
): Promise<PurchaseHistoryEntry[]> {
  const rows = await db
    .select()
    .from(coinsPurchase)
    .where(eq(coinsPurchase.userId, userId))
    .orderBy(desc(coinsPurchase.purchaseDate), desc(coinsPurchase.id))
  return rows.map(({ storeTransactionId, coins, purchaseDate, priceString, metadata }) => ({
    storeTransactionId,
    coins,
    purchaseDate: purchaseDate.toISOString(),
    priceString: priceString || undefined,
    metadata: (metadata as PurchaseHistoryEntry['metadata'] | null) ?? undefined,
  }))
}

export async function listBonusGrants(
  db: DatabaseOrTransaction,
  userId: string,
): Promise<BonusHistoryEntry[]> {
  const rows = await db
    .select()
    .from(bonusPocket)
    .where(eq(bonusPocket.userId, userId))
    .orderBy(desc(bonusPocket.createdAt), desc(bonusPocket.id))
  return rows.map(({ id, createdAt, expires, initialBonus, redeemedBonus }) => ({
    id,
    createdAt: createdAt.toISOString(),
    expires: expires.toISOString(),
    initialBonus,
    redeemedBonus,
  }))
}

export async function listUnlockedEpisodes(
  db: DatabaseOrTransaction,
  { userId, language, catalogue }: { userId: string; language: LanguageCode; catalogue: Catalogue },
): Promise<UnlockedEpisodeEntry[]> {
  // An episode can be unlocked twice, for example with coins and by customer support. Only list the first unlock.
  const rows = await db
    .selectDistinctOn([episodeUnlock.episodeId], {
      unlock: episodeUnlock,
      number: episode.number,
      seriesId: episode.seriesId,
    })
    .from(episodeUnlock)
    .innerJoin(episode, eq(episode.id, episodeUnlock.episodeId))
    .where(eq(episodeUnlock.userId, userId))
    .orderBy(episodeUnlock.episodeId, episodeUnlock.timestamp)
  rows.sort((a, b) => Number(b.unlock.timestamp) - Number(a.unlock.timestamp) || b.unlock.id - a.unlock.id)
  return rows.flatMap(({ unlock, number, seriesId }) => {
    const series = catalogue.byId.get(seriesId)
    if (!series) return []
    return {
      episodeId: unlock.episodeId,
      seriesTitle: (series.texts[language] ?? series).title,
      episodeNumber: number,
      cost: unlock.cost,
      autoUnlocked: unlock.autoUnlocked,
      language: series.language,
      timestamp: unlock.timestamp.toISOString(),
      unlockType: unlock.unlockType,
    }
  })
}
