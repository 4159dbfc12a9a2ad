import { asc, eq } from 'drizzle-orm'
import { castMember } from '@/contract/database/cast'
import { branch, branchEpisode, episode, episodeLocalization } from '@/contract/database/episodes'
import { forYouPageItems, seriesMetrics } from '@/contract/database/recommendations'
import { series, seriesLocalization } from '@/contract/database/series'
import { contentPromotion, seriesShelf, shelf } from '@/contract/database/shelves'
import { tag, tagLocalization } from '@/contract/database/tags'
import { episodeMetadata } from '@/contract/database/videoProcessing'
import type { LanguageCode } from '@/contract/languageCodes'
import type { Database } from './database/connect'

export interface CatalogueEpisode {
  id: number
  seriesId: number
  /** As the branch counts; 0 is the trailer. */
  number: number
  cost: number
  title: string
  posterUrl: string
  streamUrl: string
  horizontalStreamUrl: string
  subtitlesUrl: string | null
  localSubtitles: Partial<Record<LanguageCode, string>>
  durationInMs: number
}

export interface CatalogueBranch {
  id: number
  name: string
  /** In playing order. */
  episodes: CatalogueEpisode[]
}

type SeriesRow = typeof series.$inferSelect
export interface CatalogueSeries extends SeriesRow {
  texts: Partial<Record<LanguageCode, typeof seriesLocalization.$inferSelect>>
  branches: CatalogueBranch[]
  shareCount: number
}

function groupBy<T, K>(rows: T[], key: (row: T) => K) {
  const groups = new Map<K, T[]>()
  for (const row of rows) {
    const group = groups.get(key(row))
    if (group) group.push(row)
    else groups.set(key(row), [row])
  }
  return groups
}

async function loadBranches(db: Database, toAddress: (path: string) => string) {
  const members = await db
    .select({
      branchId: branchEpisode.branchId,
      number: branchEpisode.number,
      cost: branchEpisode.cost,
      row: episode,
    })
    .from(branchEpisode)
    .innerJoin(episode, eq(episode.id, branchEpisode.episodeId))
    .orderBy(asc(branchEpisode.number))
  const subtitles = groupBy(await db.select().from(episodeLocalization), (row) => row.episodeId)
  const durations = new Map(
    (await db.select().from(episodeMetadata)).map((row) => [row.uid, row.durationInMs]),
  )
  const episodes = groupBy(members, (member) => member.branchId)

  const toEpisode = ({ row, number, cost }: (typeof members)[number]): CatalogueEpisode => ({
    id: row.id,
    seriesId: row.seriesId,
    number,
    cost,
    title: row.title,
    posterUrl: toAddress(row.posterUrl),
    streamUrl: toAddress(row.streamUrl),
    horizontalStreamUrl: row.horizontalStreamId ? toAddress(`/media/${row.horizontalStreamId}.mp4`) : '',
    subtitlesUrl: row.subtitlesUrl && toAddress(row.subtitlesUrl),
    localSubtitles: Object.fromEntries(
      (subtitles.get(row.id) ?? []).map((local) => [local.language, toAddress(local.subtitlesUrl ?? '')]),
    ),
    durationInMs: durations.get(row.verticalStreamId ?? '') ?? 0,
  })
  const rows = await db.select().from(branch).where(eq(branch.isActive, true)).orderBy(asc(branch.id))
  return groupBy(
    rows.map(({ id, name, seriesId }) => ({
      id,
      name,
      seriesId,
      episodes: (episodes.get(id) ?? []).map(toEpisode),
    })),
    (row) => row.seriesId,
  )
}

/**
 * Series, shelves and names as the answers need them. Read once: no route changes them, and most requests then
 * ask the database for the viewer's own rows alone.
 */
export async function loadCatalogue(db: Database, toAddress: (path: string) => string) {
  const branches = await loadBranches(db, toAddress)
  const texts = groupBy(
    await db.select().from(seriesLocalization).where(eq(seriesLocalization.isActive, true)),
    (row) => row.seriesId,
  )
  const shareCounts = new Map(
    (await db.select().from(seriesMetrics)).map((row) => [row.seriesId, row.shareCount]),
  )
  const withPictures = <T extends { coverUrl: string; promotionalCoverUrl: string }>(row: T) => ({
    ...row,
    coverUrl: toAddress(row.coverUrl),
    promotionalCoverUrl: toAddress(row.promotionalCoverUrl),
  })
  const rows = await db
    .select()
    .from(series)
    .where(eq(series.isActive, true))
    .orderBy(asc(series.shelveOrder))
  const all: CatalogueSeries[] = rows.map((row) => ({
    ...withPictures(row),
    promotionalImageUrlHorizontal:
      row.promotionalImageUrlHorizontal && toAddress(row.promotionalImageUrlHorizontal),
    texts: Object.fromEntries((texts.get(row.id) ?? []).map((text) => [text.language, withPictures(text)])),
    branches: branches.get(row.id) ?? [],
    shareCount: shareCounts.get(row.id) ?? 0,
  }))
  const byId = new Map(all.map((item) => [item.id, item]))
  const seriesWith = (ids: { seriesId: number }[]) => ids.flatMap(({ seriesId }) => byId.get(seriesId) ?? [])

  const places = groupBy(
    await db.select().from(seriesShelf).orderBy(asc(seriesShelf.order)),
    (row) => row.shelfId,
  )
  const shelves = await db
    .select()
    .from(shelf)
    .where(eq(shelf.isActive, true))
    .orderBy(asc(shelf.defaultOrder))
  const promotions = await db.select().from(contentPromotion).orderBy(asc(contentPromotion.order))
  return {
    series: all,
    byId,
    bySlug: new Map(all.map((item) => [item.slug, item])),
    shelves: shelves.map((row) => ({ ...row, series: seriesWith(places.get(row.id) ?? []) })),
    /** For new and regular viewers alike; each series once. */
    promoted: [...new Set(seriesWith(promotions))],
    forYou: (await db.select().from(forYouPageItems).orderBy(asc(forYouPageItems.id))).map((item) => ({
      ...item,
      videoUrl: toAddress(`/media/${item.streamId}.mp4`),
    })),
    tags: await db.select().from(tag),
    tagNames: await db.select().from(tagLocalization).orderBy(asc(tagLocalization.tagId)),
    cast: await db.select().from(castMember).orderBy(asc(castMember.id)),
  }
}
export type Catalogue = Awaited<ReturnType<typeof loadCatalogue>>

/** Where a series' episode stands; the same one may have another number in another branch. */
export const findEpisode = (branch: CatalogueBranch | undefined, episodeId: number) =>
  branch?.episodes.find(({ id }) => id === episodeId)
