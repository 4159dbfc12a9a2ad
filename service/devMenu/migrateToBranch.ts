import { branchMigration } from '@/contract/database/progress'
import { findEpisode } from '../catalogue'
import { changeProgress, type SeriesRequest } from '../coins/changeProgress'
import { branchOf, findLastOpen, findProgress, findUnlocked } from '../viewing'

type Migration = SeriesRequest & { branchId: number }

/** Moves a viewer to another branch of a series, as far into it as they may watch; false when there is none. */
export const migrateToBranch = ({ db: database, branchId, ...request }: Migration) =>
  database.transaction(async (db) => {
    const { now, userId, language, appVersion, series } = request
    const progress = await findProgress(db, userId, series.id)
    const unlocked = await findUnlocked(db, userId)
    const from = branchOf(series, userId, language, progress)
    const left = findEpisode(from, progress?.currentEpisodeId ?? 0) ?? from?.episodes[0]
    const branch = series.branches.find(({ id }) => id === branchId)
    if (!from || !left || !branch) return false
    const episode = findLastOpen(branch, unlocked, left.number)
    if (!episode) return false

    await changeProgress(
      { ...request, db, branch, episode },
      {
        branchId: branch.id,
        branchName: branch.name,
        currentEpisodeId: episode.id,
        currentPosition: episode.id === left.id ? (progress?.currentPosition ?? 0) : 0,
        updatedAt: now,
      },
    )
    await db.insert(branchMigration).values({
      userId,
      appVersion,
      seriesId: series.id,
      seriesSlug: series.slug,
      previousEpisodeId: left.id,
      previousBranchId: from.id,
      previousBranchName: from.name,
      nextEpisodeId: episode.id,
      nextBranchId: branch.id,
      nextBranchName: branch.name,
      source: 'developer-menu',
      completedAt: now,
    })
    return true
  })
