/*
 * Reads the series tables once and turns them into an in-memory tree of series, branches and
 * episodes, plus lookup maps and sorted lists. `loadCatalogue` first has `loadBranches` build the
 * episodes per branch, then attaches branches, texts and share counts to each active series.
 * Shelves and promotions are resolved through `byId`, so they point to the same series objects and
 * skip series that aren't active. Rows are joined in memory with `groupBy`, which relies on the
 * queries for the order. Stored paths become addresses through the caller's `toUrl`.
 */
import { asc, eq } from 'drizzle-orm'
import { castMember } from '@/contract/database/cast'
import { branch, branchEpisode, episode, episodeLocalization } from '@/contract/database/episodes'
import { forYouPageItems, seriesMetrics } from '@/contract/database/recommendations'
import { series, seriesLocalization } from '@/contract/database/series'
import { contentPromotion, seriesShelf, shelf } from '@/contract/database/shelves'
import { tag, tagLocalization } from '@/contract/database/tags'
import { episodeMetadata } from '@/contract/database/videoProcessing'
import type { LanguageCode } from '@/contract/languageCodes'
import type { Database } from '../database/connect'

export interface CatalogueEpisode {
  id: number
  seriesId: number
  /** Position in the branch. 0 is the trailer. */
  number: number
  /**
   * 0 means free. Above 0, the episode is locked until the viewer has an unlock for it.
   */
  cost: number
  title: string
  posterUrl: string
  streamUrl: string
  /**
   * Empty if the episode has no horizontal stream.
   */
  horizontalStreamUrl: string
  subtitlesUrl: string | null
  /**
   * Contains only languages that have a subtitle file, so a reader can fall back to `subtitlesUrl`
   * with `??`.
   */
  subtitleTranslations: Partial<Record<LanguageCode, string>>
  /**
   * 0 if there is no metadata for the vertical stream.
   */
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

/**
 * Keeps the order of the rows within each group, so callers sort in the query. Rows with the keys
 * 1, 2, 1 give 1 → [first, third] and 2 → [second]. A key without rows is absent, hence the `??
 * []` at the lookups.
 */
function groupBy<T, K>(rows: T[], key: (row: T) => K) {
  const groups = new Map<K, T[]>()
  for (const row of rows) {
    const group = groups.get(key(row))
    if (group) group.push(row)
    else groups.set(key(row), [row])
  }
  return groups
}

async function loadBranches(db: Database, toUrl: (path: string) => string) {
  // Number and cost come from the membership and not from the episode, because one episode can be
  // in several branches with different values.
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

  // Makes a separate object for each membership. Localizations without subtitles are dropped,
  // since an entry with an empty value would hide the original subtitles.
  const toEpisode = ({ row, number, cost }: (typeof members)[number]): CatalogueEpisode => ({
    id: row.id,
    seriesId: row.seriesId,
    number,
    cost,
    title: row.title,
    posterUrl: toUrl(row.posterUrl),
    streamUrl: toUrl(row.streamUrl),
    horizontalStreamUrl: row.horizontalStreamId ? toUrl(`/media/${row.horizontalStreamId}.mp4`) : '',
    subtitlesUrl: row.subtitlesUrl && toUrl(row.subtitlesUrl),
    subtitleTranslations: Object.fromEntries(
      (subtitles.get(row.id) ?? []).flatMap(({ language, subtitlesUrl }) =>
        subtitlesUrl ? [[language, toUrl(subtitlesUrl)]] : [],
      ),
    ),
    durationInMs: durations.get(row.verticalStreamId ?? '') ?? 0,
  })
  // Inactive branches drop out here. Sorting by id makes `branches[0]`, the last resort when a
  // branch is allocated, the active branch with the lowest id.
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
 * Loads all series, shelves and names into memory. No route changes them, so requests only query the database for the
 * viewer's own rows.
 */
export async function loadCatalogue(db: Database, toUrl: (path: string) => string) {
  const branches = await loadBranches(db, toUrl)
  const texts = groupBy(
    await db.select().from(seriesLocalization).where(eq(seriesLocalization.isActive, true)),
    (row) => row.seriesId,
  )
  const shareCounts = new Map(
    (await db.select().from(seriesMetrics)).map((row) => [row.seriesId, row.shareCount]),
  )
  const withPictures = <T extends { coverUrl: string; promotionalCoverUrl: string }>(row: T) => ({
    ...row,
    coverUrl: toUrl(row.coverUrl),
    promotionalCoverUrl: row.promotionalCoverUrl && toUrl(row.promotionalCoverUrl),
  })
  const rows = await db
    .select()
    .from(series)
    .where(eq(series.isActive, true))
    .orderBy(asc(series.shelveOrder))
  const all: CatalogueSeries[] = rows.map((row) => ({
    ...withPictures(row),
    promotionalImageUrlHorizontal:
      row.promotionalImageUrlHorizontal && toUrl(row.promotionalImageUrlHorizontal),
    texts: Object.fromEntries((texts.get(row.id) ?? []).map((text) => [text.language, withPictures(text)])),
    branches: branches.get(row.id) ?? [],
    shareCount: shareCounts.get(row.id) ?? 0,
  }))
  const byId = new Map(all.map((item) => [item.id, item]))
  // Keeps the order and the duplicates of the ids, and drops ids that aren't in `byId`, such as
  // those of inactive series. It returns the shared objects, which lets a `Set` remove duplicates.
  const seriesWith = (ids: { seriesId: number }[]) => ids.flatMap(({ seriesId }) => byId.get(seriesId) ?? [])

  const seriesByShelf = groupBy(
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
    shelves: shelves.map((row) => ({ ...row, series: seriesWith(seriesByShelf.get(row.id) ?? []) })),
    /** The promoted series, without duplicates: the table lists them once for new and once for regular viewers. */
    promoted: [...new Set(seriesWith(promotions))],
    /** The clips of the "For You" feed by series id, in the order of the feed. */
    forYou: groupBy(
      (await db.select().from(forYouPageItems).orderBy(asc(forYouPageItems.id))).map((item) => ({
        ...item,
        videoUrl: toUrl(`/media/${item.streamId}.mp4`),
      })),
      (item) => item.seriesId,
    ),
    tags: await db.select().from(tag),
    tagNames: await db.select().from(tagLocalization).orderBy(asc(tagLocalization.tagId)),
    cast: await db.select().from(castMember).orderBy(asc(castMember.id)),
  }
}
/**
 * Derived from the loader, so a field added to its result is part of the type at once.
 */
export type Catalogue = Awaited<ReturnType<typeof loadCatalogue>>

/** Searches only the given branch, because the same episode can have another number in another branch. */
export const findEpisode = (branch: CatalogueBranch | undefined, episodeId: number) =>
  branch?.episodes.find(({ id }) => id === episodeId)
