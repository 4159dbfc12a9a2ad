import { createHash } from 'node:crypto'
import { and, eq } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import { episodeUnlock } from '@/contract/database/wallet'
import type { LanguageCode } from '@/contract/languageCodes'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { isGeneralDistribution } from '@/contract/records/series'
import type { CatalogueBranch, CatalogueEpisode, CatalogueSeries } from './catalogue'
import type { Connection } from './database/connection'

export type ProgressRow = typeof seriesProgress.$inferSelect

/** Shares viewers out by the series' chances; the same viewer always lands on the same branch. */
function allocateBranch(series: CatalogueSeries, userId: string, language: LanguageCode) {
  const { branchDistributions } = series
  const distribution =
    branchDistributions.find(({ languages }) => languages.includes(language)) ??
    branchDistributions.find(isGeneralDistribution)
  let draw = createHash('sha256').update(`${userId} ${series.id}`).digest().readUInt32BE() % 100
  const drawn = distribution?.distributionList.find(({ chance }) => {
    draw -= chance
    return draw < 0
  })
  return series.branches.find(({ id }) => id === drawn?.branchId) ?? series.branches[0]
}

export function branchOf(
  series: CatalogueSeries,
  userId: string,
  language: LanguageCode,
  progress: Pick<ProgressRow, 'branchId'> | undefined,
): CatalogueBranch | undefined {
  return (
    series.branches.find(({ id }) => id === progress?.branchId) ?? allocateBranch(series, userId, language)
  )
}

export async function findProgress(db: Connection, userId: string, seriesId: number) {
  const isTheirs = and(eq(seriesProgress.userId, userId), eq(seriesProgress.seriesId, seriesId))
  const [row] = await db.select().from(seriesProgress).where(isTheirs)
  return row
}

/** Ids of the episodes that a viewer has unlocked, in whatever way. */
export async function findUnlocked(db: Connection, userId: string) {
  const rows = await db
    .select({ id: episodeUnlock.episodeId })
    .from(episodeUnlock)
    .where(eq(episodeUnlock.userId, userId))
  return new Set(rows.map(({ id }) => id))
}

export const isLocked = (episode: CatalogueEpisode, unlocked: ReadonlySet<number>) =>
  episode.cost > 0 && !unlocked.has(episode.id)

/** The episodes after a number up to and including the first locked one, or the last of all. */
export function reachableEpisodes(branch: CatalogueBranch, unlocked: ReadonlySet<number>, afterNumber = -1) {
  const episodes = branch.episodes.filter(({ number }) => number > afterNumber)
  const firstLocked = episodes.findIndex((episode) => isLocked(episode, unlocked))
  return firstLocked < 0 ? episodes : episodes.slice(0, firstLocked + 1)
}

/** The episode up to a number from which a viewer may go on. */
export const findLastOpen = (branch: CatalogueBranch, unlocked: ReadonlySet<number>, number: number) =>
  reachableEpisodes(branch, unlocked).findLast(
    (episode) => episode.number <= number && !isLocked(episode, unlocked),
  )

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
    subtitlesUrl: episode.localSubtitles[language] ?? episode.subtitlesUrl,
    protectedStreamUrl: locked ? '' : episode.streamUrl,
    horizontalStreamUrl: locked ? '' : episode.horizontalStreamUrl,
    liquidStreamUrl: '',
  }
}
