/*
 * Switches a viewer's progress to another branch and logs the switch, both in one transaction, so
 * neither is stored without the other. It first works out where the viewer is now, then how far
 * they can go in the new branch, and only then writes. The cases that return false end before the
 * first write.
 */
import { branchMigration } from '@/contract/database/progress'
import { findEpisode } from './catalogue'
import { findBranch, findLastReachable, findUnlocked } from './playlist'
import { changeProgress, findProgress, type SeriesRequest } from './progress'

type Migration = SeriesRequest & { branchId: number }

/**
 * Moves a viewer to another branch of a series: to the same episode, or to the first locked one before it. Returns
 * false if there is no such branch or episode.
 */
export const migrateToBranch = ({ db: database, branchId, ...request }: Migration) =>
  database.transaction(async (db) => {
    const { now, userId, language, appVersion, series } = request
    const progress = await findProgress(db, userId, series.id)
    const unlocked = await findUnlocked(db, userId)
    const currentBranch = findBranch(series, userId, language, progress)
    // Without progress, or if the stored episode isn't in this branch, the viewer counts as being
    // at its first episode.
    const currentEpisode =
      findEpisode(currentBranch, progress?.currentEpisodeId ?? 0) ?? currentBranch?.episodes[0]
    const branch = series.branches.find(({ id }) => id === branchId)
    if (!currentBranch || !currentEpisode || !branch) return false
    // For a viewer at number 9, a branch whose first locked episode is 7 gives 7, and one first
    // locked at 12 gives 9.
    const episode = findLastReachable(branch, unlocked, currentEpisode.number)
    if (!episode) return false

    // The position survives only if both branches share the episode. `maxEpisodeNumberReached`
    // isn't among the fields, so an existing row keeps its value.
    await changeProgress(
      { ...request, db, branch, episode },
      {
        branchId: branch.id,
        branchName: branch.name,
        currentEpisodeId: episode.id,
        currentPosition: episode.id === currentEpisode.id ? (progress?.currentPosition ?? 0) : 0,
        updatedAt: now,
      },
    )
    await db.insert(branchMigration).values({
      userId,
      appVersion,
      seriesId: series.id,
      seriesSlug: series.slug,
      previousEpisodeId: currentEpisode.id,
      previousBranchId: currentBranch.id,
      previousBranchName: currentBranch.name,
      nextEpisodeId: episode.id,
      nextBranchId: branch.id,
      nextBranchName: branch.name,
      source: 'developer-menu',
      completedAt: now,
    })
    return true
  })
