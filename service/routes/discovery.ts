import { and, eq, gt } from 'drizzle-orm'
import { branchMigration, seriesProgress } from '@/contract/database/progress'
import type { LanguageCode } from '@/contract/languageCodes'
import type { SeriesProgress } from '@/contract/records/progress'
import type { DiscoverySeries, DiscoveryShelf, SeriesLookup } from '@/contract/records/series'
import type { Handlers } from '../contractServer'
import { type Catalogue, type CatalogueSeries, findEpisode } from '../series/catalogue'
import { findBranch } from '../series/playlist'
import type { ProgressRow } from '../series/progress'
import type { Service } from '../service'

const notFound = { status: 404, body: 'Series not found' } as const

/** How long the app caches playlists. */
const PLAYLIST_CACHE_MS = 3_600_000

const toLookup = (series: CatalogueSeries, language: LanguageCode): SeriesLookup => {
  const { title, summary, coverUrl } = series.texts[language] ?? series
  const { id, slug, episodesCount, isComingSoon } = series
  return { id, slug, title, summary, coverUrl, episodesCount, isComingSoon }
}

/** Data about the viewer, for responses that contain series. */
interface ViewerContext {
  userId: string
  language: LanguageCode
  progress: ReadonlyMap<number, ProgressRow>
}

const toDiscoverySeries = (
  series: CatalogueSeries,
  { userId, language, progress }: ViewerContext,
): DiscoverySeries => ({
  ...toLookup(series, language),
  promotionalCoverUrl: (series.texts[language] ?? series).promotionalCoverUrl,
  allocatedBranchId: findBranch(series, userId, language, progress.get(series.id))?.id,
  branchAllocationSet: series.branches.map(({ id, name, episodes }) => ({
    id,
    name,
    isDeprecated: false,
    isActive: true,
    isHorizontalReady: episodes.some(({ horizontalStreamUrl }) => horizontalStreamUrl),
    episodeCount: episodes.filter(({ number }) => number > 0).length,
  })),
  branchDistributions: series.branchDistributions,
})

const toShelf = (shelf: Catalogue['shelves'][number], context: ViewerContext): DiscoveryShelf => ({
  title: shelf.titleTranslations?.[context.language] ?? shelf.internalName,
  vertical: false,
  data: shelf.series.map((series) => toDiscoverySeries(series, context)),
})

const toProgress = (row: ProgressRow, catalogue: Catalogue): SeriesProgress => {
  const branch = catalogue.byId.get(row.seriesId)?.branches.find(({ id }) => id === row.branchId)
  return {
    currentEpisodeId: row.currentEpisodeId,
    currentEpisodeNumber: findEpisode(branch, row.currentEpisodeId)?.number,
    currentPosition: row.currentPosition,
    currentDuration: row.currentDuration,
    branchId: row.branchId ?? -1,
    branchName: row.branchName ?? '',
    isCompleted: row.isCompleted,
    updatedAt: row.updatedAt.toISOString(),
    isAutoUnlock: row.isAutoUnlock,
    countdownExpiresAt: row.countdownExpiresAt?.toISOString() ?? null,
    seriesSlug: row.seriesSlug,
  }
}

const listProgress = ({ progress }: ViewerContext, catalogue: Catalogue) =>
  Object.fromEntries([...progress].map(([seriesId, row]) => [seriesId, toProgress(row, catalogue)]))

async function loadContext(
  { database }: Service,
  userId: string,
  language: LanguageCode,
): Promise<ViewerContext> {
  const rows = await database.select().from(seriesProgress).where(eq(seriesProgress.userId, userId))
  return { userId, language, progress: new Map(rows.map((row) => [row.seriesId, row])) }
}

/** Moves the series of a genre to the start of each shelf. */
function moveGenreToStart(shelves: Catalogue['shelves'], catalogue: Catalogue, genre: string | undefined) {
  // Genres start with the name of a tag: "billionaireRomance" has the tag "billionaire".
  const genreSlug = genre?.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)
  const tagId = catalogue.tags.find(({ slug }) => genreSlug?.startsWith(slug))?.id
  if (tagId === undefined) return shelves
  const isOfGenre = (series: CatalogueSeries) => Number(series.tags?.tagIds.includes(tagId) ?? false)
  return shelves.map((shelf) => ({
    ...shelf,
    series: [...shelf.series].sort((a, b) => isOfGenre(b) - isOfGenre(a)),
  }))
}

export const discovery = {
  'v4.discovery.shelves': async ({ query, viewer, language }, service) => {
    const { catalogue, database, flags } = service
    const context = await loadContext(service, viewer.id, language)
    const cacheStart = new Date(service.now().getTime() - PLAYLIST_CACHE_MS)
    // Series in which the viewer was moved to another branch. The app deletes their cached playlists.
    const migrations = await database
      .selectDistinct({ seriesId: branchMigration.seriesId })
      .from(branchMigration)
      .where(and(eq(branchMigration.userId, viewer.id), gt(branchMigration.completedAt, cacheStart)))
    const shelves = catalogue.shelves.filter(({ isDeveloperShelf }) => !isDeveloperShelf)
    const inProgress = [...context.progress.values()]
    const promoVariant = query.overrideTestPromoCover ?? flags.variantOf('testPromoCover')
    const promoted = promoVariant === 'no_promo_cover_v2' ? [] : catalogue.promoted
    return {
      status: 200,
      body: {
        shelves: moveGenreToStart(shelves, catalogue, query.genreSelected).map((shelf) =>
          toShelf(shelf, context),
        ),
        promotedSeriesList: promoted.map((series) => toDiscoverySeries(series, context)),
        continueWatchingSeries: inProgress
          .filter(({ isCompleted }) => !isCompleted)
          .flatMap(({ seriesId }) => catalogue.byId.get(seriesId) ?? [])
          .map((series) => toDiscoverySeries(series, context)),
        seriesInProgress: listProgress(context, catalogue),
        seriesIdsThatWereMigrated: migrations.map(({ seriesId }) => seriesId),
      },
    }
  },
  'v4.discovery.shelf': async ({ query, viewer }, service) => {
    const shelf = service.catalogue.shelves.find(({ slug }) => slug === query.slug)
    if (!shelf) return { status: 404, body: 'Shelf not found' }
    return { status: 200, body: toShelf(shelf, await loadContext(service, viewer.id, query.language)) }
  },
  'v3.discovery.developerShelves': async ({ viewer, language }, service) => {
    const context = await loadContext(service, viewer.id, language)
    const shelves = service.catalogue.shelves.filter(({ isDeveloperShelf }) => isDeveloperShelf)
    return { status: 200, body: shelves.map((shelf) => toShelf(shelf, context)) }
  },
  'v2.search.prefetchData': async ({ viewer, language }, service) => {
    const { series, tagNames, cast } = service.catalogue
    const context = await loadContext(service, viewer.id, language)
    return {
      status: 200,
      body: {
        seriesList: series
          .filter(({ isComingSoon }) => !isComingSoon)
          .map((item) => ({
            ...toDiscoverySeries(item, context),
            successRate: item.successRate,
            baseTitle: item.title,
            tags: item.tags ?? { tagIds: [] },
            castMembers: item.castMembers ?? { castMemberIds: [] },
          })),
        tags: tagNames.filter((tag) => tag.language === language).map(({ tagId, name }) => ({ tagId, name })),
        castMembers: cast.map(({ id, firstName, lastName }) => ({ id, firstName, lastName })),
      },
    }
  },
  'v1.recommendations.seriesToSeries': async ({ params, viewer, language }, service) => {
    const { series, byId } = service.catalogue
    const { progress } = await loadContext(service, viewer.id, language)
    const tagIds = new Set(byId.get(params.seriesId)?.tags?.tagIds)
    const countSharedTags = (item: CatalogueSeries) =>
      item.tags?.tagIds.filter((id) => tagIds.has(id)).length ?? 0
    return {
      status: 200,
      body: series
        .filter(({ id, listedForRecommendations }) => listedForRecommendations && id !== params.seriesId)
        .filter(({ id }) => !progress.get(id)?.isCompleted)
        .sort((a, b) => countSharedTags(b) - countSharedTags(a) || b.successRate - a.successRate)
        .map(({ id }) => ({ seriesId: id })),
    }
  },
  'v1.forYou.getForYouItemGroups': ({ language }, { catalogue }) => {
    const { forYou, byId } = catalogue
    return {
      status: 200,
      body: [...forYou].flatMap(([seriesId, clips]) => {
        const series = byId.get(seriesId)
        if (!series) return []
        const { title, summary, coverUrl } = toLookup(series, language)
        const { slug: seriesSlug, shareCount } = series
        const items = clips.map(({ id, videoUrl }) => ({ id, videoUrl }))
        return [{ seriesId, seriesSlug, title, summary, seriesCoverUrl: coverUrl, shareCount, items }]
      }),
    }
  },
  'v1.series.progress.all': async ({ viewer, language }, service) => ({
    status: 200,
    body: listProgress(await loadContext(service, viewer.id, language), service.catalogue),
  }),
  'v1.series.details': ({ params, language }, { catalogue }) => {
    const series = catalogue.byId.get(params.seriesId)
    return series ? { status: 200, body: toLookup(series, language) } : notFound
  },
  'v2.series.details': ({ query, language }, { catalogue }) => {
    const series = 'slug' in query ? catalogue.bySlug.get(query.slug) : catalogue.byId.get(query.seriesId)
    return series ? { status: 200, body: toLookup(series, language) } : notFound
  },
  'v2.series.metadata': ({ params, language }, { catalogue }) => {
    const series = catalogue.bySlug.get(params.slug)
    return series ? { status: 200, body: toLookup(series, language) } : notFound
  },
} satisfies Handlers
