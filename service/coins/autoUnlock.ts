import { and, desc, eq } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import type { LanguageCode } from '@/contract/languageCodes'
import type { SeriesAutoUnlockSetting } from '@/contract/records/wallet'
import type { DatabaseOrTransaction } from '../database/connect'
import type { Catalogue } from '../series/catalogue'

/** Returns all series that the viewer has started, the most recent one first. */
export async function listAutoUnlockSettings(
  db: DatabaseOrTransaction,
  { userId, language, catalogue }: { userId: string; language: LanguageCode; catalogue: Catalogue },
): Promise<SeriesAutoUnlockSetting[]> {
  const rows = await db
    .select()
    .from(seriesProgress)
    .where(eq(seriesProgress.userId, userId))
    .orderBy(desc(seriesProgress.updatedAt))
  return rows.flatMap(({ seriesId, isAutoUnlock, maxEpisodeNumberReached }) => {
    const series = catalogue.byId.get(seriesId)
    if (!series) return []
    const { title, coverUrl } = series.texts[language] ?? series
    return { seriesId, seriesTitle: title, coverUrl, isAutoUnlock, maxEpisodeNumberReached }
  })
}

/** Returns false if the viewer hasn't started the series. */
export async function saveAutoUnlock(
  db: DatabaseOrTransaction,
  { userId, seriesId, isAutoUnlock }: { userId: string; seriesId: number; isAutoUnlock: boolean },
) {
  const changed = await db
    .update(seriesProgress)
    .set({ isAutoUnlock })
    .where(and(eq(seriesProgress.userId, userId), eq(seriesProgress.seriesId, seriesId)))
    .returning({ id: seriesProgress.id })
  return changed.length > 0
}
