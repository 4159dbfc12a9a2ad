import { and, desc, eq } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import type { LanguageCode } from '@/contract/languageCodes'
import type { SeriesAutoUnlockSetting } from '@/contract/records/wallet'
import type { Catalogue } from '../catalogue'
import type { Connection } from '../database/connection'

/** Every series that the viewer has started, the latest one first. */
export async function listAutoUnlockSettings(
  db: Connection,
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

/** False for a series that the viewer hasn't started. */
export async function saveAutoUnlock(
  db: Connection,
  { userId, seriesId, isAutoUnlock }: { userId: string; seriesId: number; isAutoUnlock: boolean },
) {
  const changed = await db
    .update(seriesProgress)
    .set({ isAutoUnlock })
    .where(and(eq(seriesProgress.userId, userId), eq(seriesProgress.seriesId, seriesId)))
    .returning({ id: seriesProgress.id })
  return changed.length > 0
}
