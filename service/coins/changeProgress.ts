import { seriesProgress } from '@/contract/database/progress'
import type { LanguageCode } from '@/contract/languageCodes'
import type { CatalogueBranch, CatalogueEpisode, CatalogueSeries } from '../catalogue'
import type { Database } from '../database/connect'
import type { Connection } from '../database/connection'

/** A viewer's request that concerns one series. */
export interface SeriesRequest {
  db: Database
  now: Date
  userId: string
  language: LanguageCode
  appVersion?: string
  series: CatalogueSeries
}

type Place = Omit<SeriesRequest, 'db' | 'language'> & {
  db: Connection
  branch: CatalogueBranch
  episode: CatalogueEpisode
}

/** Changes the given fields of a viewer's progress in a series; without any progress, it begins at the episode. */
export const changeProgress = (
  { db, now, userId, appVersion, series, branch, episode }: Place,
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
