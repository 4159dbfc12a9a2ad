/*
 * Checks a progress report from the app against the viewer's branch and unlocked episodes, then
 * stores it. Reading, checking and writing share one transaction. A rejection is returned as a
 * text and not thrown, and success gives undefined, so callers must look at the result.
 */
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { findEpisode } from './catalogue'
import { findBranch, findUnlocked, isLocked } from './playlist'
import { changeProgress, findProgress, type SeriesRequest } from './progress'

/**
 * Positions can arrive as fractions: 4000.4 is stored as 4000. A report without `isCompleted`
 * stores false, which also clears an earlier true.
 */
const toPosition = ({ currentPosition, currentDuration, isCompleted = false }: SeriesProgressBody) => ({
  currentPosition: Math.round(currentPosition),
  // The app sends 0 until the player has loaded the clip. `undefined` keeps the stored duration.
  currentDuration: currentDuration ? Math.round(currentDuration) : undefined,
  isCompleted,
})

/** Stores how far a viewer has watched a series. Returns the reason if the progress is rejected. */
export const saveProgress = ({
  db: database,
  body,
  ...request
}: SeriesRequest & { body: SeriesProgressBody }) =>
  database.transaction(async (db) => {
    const { now, userId, language, appVersion, series } = request
    const progress = await findProgress(db, userId, series.id)
    const unlocked = await findUnlocked(db, userId)
    // Once there is progress, its branch counts and `body.branchId` is ignored. Only the first
    // report may name the branch, and it must be one of this series.
    const branch = progress
      ? findBranch(series, userId, language, progress)
      : series.branches.find(({ id }) => id === body.branchId)
    const episode = findEpisode(branch, body.currentEpisodeId)
    if (!branch || !episode) return "The episode doesn't belong to the viewer's branch of this series."
    if (isLocked(episode, unlocked)) return 'The episode is still locked.'

    // The highest number never drops: a viewer who reached 8 and rewatches 3 keeps 8.
    // `currentEpisodeId` does go back to 3.
    await changeProgress(
      { ...request, db, branch, episode },
      {
        ...toPosition(body),
        branchId: branch.id,
        branchName: branch.name,
        currentEpisodeId: episode.id,
        maxEpisodeNumberReached: Math.max(episode.number, progress?.maxEpisodeNumberReached ?? 0),
        seriesSlug: series.slug,
        appVersion,
        updatedAt: now,
      },
    )
  })
