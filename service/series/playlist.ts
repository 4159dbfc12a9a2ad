import { createHash } from 'node:crypto'
import { eq } from 'drizzle-orm'
import { episodeUnlock } from '@/contract/database/wallet'
import type { LanguageCode } from '@/contract/languageCodes'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { isGeneralDistribution } from '@/contract/records/series'
import type { DatabaseOrTransaction } from '../database/connect'
import type { CatalogueBranch, CatalogueEpisode, CatalogueSeries } from './catalogue'
import type { ProgressRow } from './progress'

/** Each branch gets a percentage of the viewers. The hash ensures that a viewer always gets the same branch. */
function allocateBranch(series: CatalogueSeries, userId: string, language: LanguageCode) {
  const { branchDistributions } = series
  const distribution =
    branchDistributions.find(({ languages }) => languages.includes(language)) ??
    branchDistributions.find(isGeneralDistribution)
  let percentage = createHash('sha256').update(`${userId} ${series.id}`).digest().readUInt32BE() % 100
  const share = distribution?.distributionList.find(({ chance }) => {
    percentage -= chance
    return percentage < 0
  })
  return series.branches.find(({ id }) => id === share?.branchId) ?? series.branches[0]
}

/** Returns the branch that the viewer has started. For a new series, picks a branch. */
export function findBranch(
  series: CatalogueSeries,
  userId: string,
  language: LanguageCode,
  progress: Pick<ProgressRow, 'branchId'> | undefined,
): CatalogueBranch | undefined {
  return (
    series.branches.find(({ id }) => id === progress?.branchId) ?? allocateBranch(series, userId, language)
  )
}

/** Returns the ids of all episodes that the viewer has unlocked. */
export async function findUnlocked(db: DatabaseOrTransaction, userId: string) {
  const rows = await db
    .select({ id: episodeUnlock.episodeId })
    .from(episodeUnlock)
    .where(eq(episodeUnlock.userId, userId))
  return new Set(rows.map(({ id }) => id))
}

export const isLocked = (episode: CatalogueEpisode, unlocked: ReadonlySet<number>) =>
  episode.cost > 0 && !unlocked.has(episode.id)

/** Returns the episodes whose number is above `afterNumber`, up to and including the first locked one. */
export function reachableEpisodes(branch: CatalogueBranch, unlocked: ReadonlySet<number>, afterNumber = -1) {
  const episodes = branch.episodes.filter(({ number }) => number > afterNumber)
  const firstLocked = episodes.findIndex((episode) => isLocked(episode, unlocked))
  return firstLocked < 0 ? episodes : episodes.slice(0, firstLocked + 1)
}

/** Returns the last episode up to `number` that the viewer can open, which may be the first locked one. */
export const findLastReachable = (branch: CatalogueBranch, unlocked: ReadonlySet<number>, number: number) =>
  reachableEpisodes(branch, unlocked).findLast((episode) => episode.number <= number)

export function toPlaylistEpisode(
  episode: CatalogueEpisode,
  {
    unlocked,
    language,
    series,
  }: { unlocked: ReadonlySet<number>; language: LanguageCode; series: CatalogueSeries },
): PlaylistEpisode {
  const locked = isLocked(episode, unlocked)
  return {
    id: episode.id,
    number: episode.number,
    title: episode.title,
    seriesId: episode.seriesId,
    cost: episode.cost,
    posterUrl: episode.posterUrl,
    horizontalPosterUrl: series.promotionalImageUrlHorizontal ?? '',
    liquidPosterUrl: '',
    subtitlesUrl: episode.subtitleTranslations[language] ?? episode.subtitlesUrl,
    protectedStreamUrl: locked ? '' : episode.streamUrl,
    horizontalStreamUrl: locked ? '' : episode.horizontalStreamUrl,
    liquidStreamUrl: '',
  }
}
