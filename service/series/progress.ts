/*
 * Reads and writes the one progress row that a viewer has per series. Callers load the row with
 * `findProgress`, decide on a branch and an episode, and pass both to `changeProgress`, which
 * inserts or updates in a single statement. Both functions accept a transaction, so the read and
 * the write can belong together.
 */
import { and, eq } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import type { LanguageCode } from '@/contract/languageCodes'
import type { Database, DatabaseOrTransaction } from '../database/connect'
import type { CatalogueBranch, CatalogueEpisode, CatalogueSeries } from './catalogue'

export type ProgressRow = typeof seriesProgress.$inferSelect

export interface SeriesRequest {
  db: Database
  /**
   * Passed in, so that all rows written for one request carry the same time.
   */
  now: Date
  userId: string
  language: LanguageCode
  appVersion?: string
  series: CatalogueSeries
}

/**
 * Returns undefined if the viewer hasn't started the series. The upsert below targets the same two
 * columns, which need a unique index, so there is at most one row.
 */
export async function findProgress(db: DatabaseOrTransaction, userId: string, seriesId: number) {
  const isOfViewer = and(eq(seriesProgress.userId, userId), eq(seriesProgress.seriesId, seriesId))
  const [row] = await db.select().from(seriesProgress).where(isOfViewer)
  return row
}

/**
 * Leaves out the language, which only matters while a branch is being picked.
 */
type ProgressChange = Omit<SeriesRequest, 'db' | 'language'> & {
  db: DatabaseOrTransaction
  branch: CatalogueBranch
  episode: CatalogueEpisode
}

/** Changes the given fields of a viewer's progress. If there is no progress yet, creates it at `episode`. */
export const changeProgress = (
  { db, now, userId, appVersion, series, branch, episode }: ProgressChange,
  fields: Partial<typeof seriesProgress.$inferInsert>,
) =>
  db
    .insert(seriesProgress)
    .values({
      userId,
      appVersion,
      seriesId: series.id,
      seriesSlug: series.slug,
      branchId: branch.id,
      branchName: branch.name,
      currentEpisodeId: episode.id,
      currentPosition: 0,
      maxEpisodeNumberReached: episode.number,
      createdAt: now,
      updatedAt: now,
      ...fields,
    })
    .onConflictDoUpdate({ target: [seriesProgress.userId, seriesProgress.seriesId], set: fields })
