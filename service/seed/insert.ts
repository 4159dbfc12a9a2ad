/*
 * Writes the seed catalogue to the database in one transaction, so an error at any point leaves no
 * half-filled tables. Parent rows go in first, and `createIdLookup` turns their returned ids into
 * functions that later steps call with a slug, name or stream. `insertSeries` writes tags and cast
 * before the series, then the episodes, and hands its series lookup to `insertShelves`.
 * `insertRewards` depends on neither. A key that the seed doesn't define throws inside the
 * transaction and so undoes the whole insert.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { eq } from 'drizzle-orm'
import { castMember, castMemberSeries } from '@/contract/database/cast'
import { branch, branchEpisode, episode, episodeLocalization } from '@/contract/database/episodes'
import { forYouPageItems, seriesMetrics } from '@/contract/database/recommendations'
import { reward, rewardLocalization } from '@/contract/database/rewards'
import { series, seriesLocalization } from '@/contract/database/series'
import { contentPromotion, seriesShelf, shelf } from '@/contract/database/shelves'
import { tag, tagLocalization, tagSeries } from '@/contract/database/tags'
import { episodeMetadata } from '@/contract/database/videoProcessing'
import { type LanguageCode, morvelaTVSupportedLanguageCodes as languages } from '@/contract/languageCodes'
import type { Database } from '../database/connect'
import type { Seed } from '../database/open'
import { clipDurationsMs, type SeedSeries, seedSeries, type Translated } from './catalogue'
import { subtitlesPath } from './dialogues'
import { rewardAfterClaim, rewardClaimedLabel, seedGift, seedRewards } from './rewards'
import { coverFile, seriesTranslations } from './seriesTranslations'
import { promotedSeries, seedShelves } from './shelves'
import { seedTags } from './tags'

/**
 * The type of the `tx` that Drizzle passes to a transaction callback, derived from `Database` so
 * that it follows that type. The helpers take it so that their writes belong to the caller's
 * transaction.
 */
type Transaction = Parameters<Parameters<Database['transaction']>[0]>[0]

/**
 * Latin American Spanish tries the Spanish text before English; other languages go straight to
 * English. A shelf title with only `en` and `de` therefore shows English in French, and also in
 * `es-419`.
 */
const translate = (text: Translated, language: LanguageCode) =>
  text[language] ?? (language === 'es-419' ? text.es : undefined) ?? text.en

/**
 * Gives 7 as "07" and 12 as "12", while 100 stays "100". The result is part of stream ids and file
 * names, so a different width would no longer match the media files.
 */
const twoDigits = (number: number) => String(number).padStart(2, '0')

/** Returns a function from the key of an inserted item to its new id. The rows must be in the order of the items. */
const createIdLookup = <T>(items: readonly T[], key: (item: T) => string, rows: { id: number }[]) => {
  // Pairs item and row by position, so a reordered or filtered list would silently give wrong ids.
  // A row that is missing stores undefined, which the lookup below reports as an unknown entry. If
  // two items share a key, the later id wins.
  const ids = new Map(items.map((item, index) => [key(item), rows[index]?.id as number]))
  return (name: string) => {
    const id = ids.get(name)
    if (id === undefined) throw new Error(`The seed has no entry "${name}"`)
    return id
  }
}

/**
 * Inserts the tags, then one name per tag and language, and returns the lookup from slug to tag id
 * that `insertSeries` needs for its own rows.
 */
async function insertTags(tx: Transaction) {
  const slugs = Object.keys(seedTags)
  const rows = slugs.map((slug) => ({ slug, tagKind: seedTags[slug]?.kind }))
  const tagId = createIdLookup(slugs, String, await tx.insert(tag).values(rows).returning({ id: tag.id }))
  await tx
    .insert(tagLocalization)
    .values(
      Object.entries(seedTags).flatMap(([slug, { name }]) =>
        languages.map((language) => ({ tagId: tagId(slug), language, name: translate(name, language) })),
      ),
    )
  return tagId
}

async function insertCast(tx: Transaction) {
  const fullName = (person: { firstName: string; lastName: string }) =>
    `${person.firstName} ${person.lastName}`
  const everybody = seedSeries.flatMap(({ cast }) => cast)
  // An actor can appear in several series but gets one row. The full name is the identity here, so
  // two different people with the same name would become one cast member. The role isn't lost,
  // because `insertSeries` stores it per series.
  const people = [...new Map(everybody.map((person) => [fullName(person), person])).values()]
  const rows = people.map(({ firstName, lastName }) => ({ firstName, lastName }))
  const id = createIdLookup(
    people,
    fullName,
    await tx.insert(castMember).values(rows).returning({ id: castMember.id }),
  )
  return (person: { firstName: string; lastName: string }) => id(fullName(person))
}

/** Returns the branches of a series with their episodes. The trailer is episode 0. */
function listBranches({ slug, episodes, freeEpisodes, price, otherBranch, hasLandscape }: SeedSeries) {
  // `ownBranch` is set only for episodes that differ from the original branch. It goes into the
  // stream name, which keeps streams unique within a series.
  const toEpisode = (number: number, ownBranch?: string) => {
    const file = number === 0 ? 'trailer' : `episode-${twoDigits(number)}`
    // Episode 5 becomes `slug/episode-05` in the original branch and `slug/name-episode-05` in a
    // branch called `name`.
    const stream = `${slug}/${ownBranch ? `${ownBranch}-` : ''}${file}`
    return {
      number,
      cost: number > freeEpisodes ? price : 0,
      stream,
      wideStream: hasLandscape ? `${stream}-wide` : undefined,
      type: number === 0 ? ('trailer' as const) : ('episode' as const),
      ownBranch,
      durationInMs: number === 0 ? clipDurationsMs.trailer : clipDurationsMs.episode,
    }
  }
  // One more than `episodes`, because number 0 is the trailer: 10 episodes give the numbers 0 to
  // 10.
  const numbers = Array.from({ length: episodes + 1 }, (_, number) => number)
  const shared = numbers.map((number) => toEpisode(number))
  if (!otherBranch) return [{ name: 'original', chance: 100, episodes: shared }]
  // Before `fromEpisode`, the branch reuses the very same objects as the original.
  // `insertEpisodes` relies on that identity to remove duplicates, so copying an item here would
  // insert it twice.
  const other = shared.map((item) =>
    item.number < otherBranch.fromEpisode ? item : toEpisode(item.number, otherBranch.name),
  )
  // The two chances add up to 100: with 30 for the other branch, the original keeps 70.
  return [
    { name: 'original', chance: 100 - otherBranch.chance, episodes: shared },
    { name: otherBranch.name, chance: otherBranch.chance, episodes: other },
  ]
}

/**
 * Inserts branches, episodes and their links for one series. The series row must exist already,
 * because it is referenced by id and updated at the end.
 */
async function insertEpisodes(tx: Transaction, seed: SeedSeries, seriesId: number) {
  const branches = listBranches(seed)
  const branchRows = branches.map(({ name, chance }) => ({ seriesId, name, chance, isActive: true }))
  const branchIds = await tx.insert(branch).values(branchRows).returning({ id: branch.id })
  const branchId = createIdLookup(branches, ({ name }) => name, branchIds)

  // The set compares objects by reference, so shared episodes remain once. With 10 episodes and a
  // split from episode 6, that is 11 shared items, trailer included, plus 5 of the other branch:
  // 16 rows.
  const episodes = [...new Set(branches.flatMap((item) => item.episodes))]
  // A shared episode has no `branchId`, since it can belong to both branches; `branchEpisode`
  // below holds the actual membership.
  const episodeRows = episodes.map(({ number, cost, stream, wideStream, type, ownBranch }) => ({
    seriesId,
    type,
    branchId: ownBranch === undefined ? null : branchId(ownBranch),
    posterUrl: `/media/${seed.slug}/poster.webp`,
    streamUrl: `/media/${stream}.mp4`,
    title: type === 'trailer' ? 'Trailer' : `Episode ${number}`,
    subtitlesUrl: subtitlesPath(seed.slug, number, 'en'),
    verticalStreamId: stream,
    horizontalStreamId: wideStream,
    number,
    cost,
  }))
  const rows = await tx.insert(episode).values(episodeRows).returning({ id: episode.id })
  // The key is the stream and not the number, because two branches can each have their own episode
  // 6.
  const episodeId = createIdLookup(episodes, ({ stream }) => stream, rows)

  // The subtitle path depends on series, number and language but not on the branch, so both
  // versions of an episode point to the same subtitles.
  await tx.insert(episodeLocalization).values(
    episodes.flatMap(({ stream, number }) =>
      languages.map((language) => ({
        episodeId: episodeId(stream),
        language,
        subtitlesUrl: subtitlesPath(seed.slug, number, language),
      })),
    ),
  )
  // A shared episode gets one row for each branch. In the example of 16 episodes, both branches
  // have 11 entries, so this inserts 22 rows.
  await tx.insert(branchEpisode).values(
    branches.flatMap(({ name, episodes }) =>
      episodes.map(({ stream, type, number, cost }) => ({
        branchId: branchId(name),
        episodeId: episodeId(stream),
        type,
        number,
        cost,
      })),
    ),
  )
  // `uid` is the same string as `verticalStreamId` in the episode row, which is what connects the
  // two.
  await tx.insert(episodeMetadata).values(
    episodes.map(({ stream, durationInMs }) => ({
      uid: stream,
      seriesId,
      orientation: 'vertical' as const,
      durationInMs,
    })),
  )
  const distributionList = branches.map(({ name, chance }) => ({ branchId: branchId(name), chance }))
  // The series row holds a copy of its branches with their ids. Those ids exist only after the
  // branches are inserted, and the branches need the series id, so the copy has to follow as an
  // update.
  await tx
    .update(series)
    .set({
      branchAllocationSet: branches.map(({ name }) => ({
        id: branchId(name),
        name,
        isActive: true,
        isDeprecated: false,
        isHorizontalReady: Boolean(seed.hasLandscape),
      })),
      branchDistributions: [{ uid: `${seed.slug}-everywhere`, languages: [], distributionList }],
    })
    .where(eq(series.id, seriesId))
}

/**
 * Tags and cast come first because the series rows contain their ids. Returns the lookup from slug
 * to series id for the shelves.
 */
async function insertSeries(tx: Transaction) {
  const tagId = await insertTags(tx)
  const castId = await insertCast(tx)
  // The cover depends on the language, but the promotional cover is the same for all. Without a
  // language, the path is that of the English cover, which the main series row uses.
  const pictures = (slug: string, language: LanguageCode = 'en') => ({
    coverUrl: `/media/${slug}/${coverFile(language)}`,
    promotionalCoverUrl: `/media/${slug}/promo.webp`,
  })
  // Tag and cast ids are stored here as lists and again in `tagSeries` and `castMemberSeries`
  // below. Both are built from the same seed entry, so a change to one needs the same change to
  // the other.
  const rows = seedSeries.map((seed, index) => ({
    title: seed.title,
    summary: seed.summary,
    slug: seed.slug,
    ...pictures(seed.slug),
    promotionalImageUrlHorizontal: seed.hasLandscape && `/media/${seed.slug}/poster-wide.webp`,
    shelveOrder: String(index),
    successRate: seed.successRate,
    listedForRecommendations: !seed.isComingSoon,
    episodesCount: seed.episodes,
    isActive: true,
    isComingSoon: Boolean(seed.isComingSoon),
    castMembers: { castMemberIds: seed.cast.map(castId) },
    tags: { tagIds: seed.tags.map(tagId) },
    releasedAt: new Date(seed.releasedAt),
  }))
  const ids = await tx.insert(series).values(rows).returning({ id: series.id })
  const seriesId = createIdLookup(seedSeries, ({ slug }) => slug, ids)

  // One statement for each language, because a statement can't have more than 65,535 parameters.
  for (const [language, texts] of Object.entries(seriesTranslations)) {
    // There are no rows for English, whose title and summary are in the series row itself.
    // `es-419` gets its own rows, with the Spanish texts and covers.
    await tx.insert(seriesLocalization).values(
      seedSeries.flatMap(({ slug }) => {
        const text = texts[slug]
        // A series without texts in this language is left out and gets no localization row,
        // instead of one with an empty title.
        if (!text) return []
        const row = { seriesId: seriesId(slug), language: language as LanguageCode, isActive: true }
        return [{ ...row, ...text, ...pictures(slug, row.language) }]
      }),
    )
  }
  await tx
    .insert(tagSeries)
    .values(
      seedSeries.flatMap(({ slug, tags }) =>
        tags.map((name) => ({ seriesId: seriesId(slug), tagId: tagId(name) })),
      ),
    )
  await tx
    .insert(castMemberSeries)
    .values(
      seedSeries.flatMap(({ slug, cast }) =>
        cast.map((person) => ({ seriesId: seriesId(slug), castId: castId(person), role: person.role })),
      ),
    )
  // Runs one series after the other, after all series rows exist. Each call ends with an update of
  // its series.
  for (const seed of seedSeries) await insertEpisodes(tx, seed, seriesId(seed.slug))

  const watchable = seedSeries.filter(({ isComingSoon }) => !isComingSoon)
  await tx
    .insert(seriesMetrics)
    .values(
      watchable.map(({ slug, successRate }) => ({ seriesId: seriesId(slug), shareCount: successRate * 127 })),
    )
  // Sorts a copy, since `sort` changes its array in place. The highest success rate comes first,
  // and the rows are inserted in that order.
  const clips = [...watchable].sort((a, b) => b.successRate - a.successRate)
  // Each series adds its trailer and then its first episode. The stream ids must equal those that
  // `listBranches` builds, including the two-digit number.
  await tx
    .insert(forYouPageItems)
    .values(
      clips.flatMap(({ slug }) =>
        ['trailer', 'episode-01'].map((clip) => ({ seriesId: seriesId(slug), streamId: `${slug}/${clip}` })),
      ),
    )
  return seriesId
}

/**
 * Needs the lookup that `insertSeries` returns. A slug on a shelf or in the carousel that isn't in
 * the catalogue throws here.
 */
async function insertShelves(tx: Transaction, seriesId: (slug: string) => number) {
  // Collects the series with unusual features, so that a new one appears on the developer shelf
  // without an edit to `shelves.ts`.
  const special = seedSeries.filter((seed) => seed.isComingSoon || seed.otherBranch || seed.hasLandscape)
  const developerShelf = {
    slug: 'developer-preview',
    title: { en: 'Branches, landscape and unreleased' },
    series: special.map(({ slug }) => slug),
  }
  const shelves = [...seedShelves, developerShelf]
  // The position in the list becomes `defaultOrder`, which puts the developer shelf after the
  // seeded ones.
  const rows = shelves.map(({ slug, title }, defaultOrder) => ({
    slug,
    internalName: title.en,
    isActive: true,
    isDeveloperShelf: slug === developerShelf.slug,
    titleTranslations: Object.fromEntries(
      languages.map((language) => [language, translate(title, language)]),
    ),
    defaultOrder,
  }))
  const ids = await tx.insert(shelf).values(rows).returning({ id: shelf.id })
  // Uses the index to find the shelf id, so `ids` must stay in the order of `shelves`. A shelf
  // with an empty list is still inserted above, but adds no rows here.
  await tx
    .insert(seriesShelf)
    .values(
      shelves.flatMap(({ series: slugs }, index) =>
        slugs.map((slug, order) => ({ shelfId: ids[index]?.id as number, seriesId: seriesId(slug), order })),
      ),
    )
  // Each promoted series gets one row per user type with the same `order`: 5 series give 10 rows.
  await tx.insert(contentPromotion).values(
    promotedSeries.flatMap((slug, order) =>
      (['new-users', 'regular-users'] as const).map((userType) => ({
        seriesId: seriesId(slug),
        userType,
        platformType: 'mobile' as const,
        order,
      })),
    ),
  )
}

async function insertRewards(tx: Transaction) {
  const rows = seedRewards.map(({ key, coins, autoClaim, icon }) => ({
    humanReadableKey: key,
    coins,
    autoClaim,
    icon,
  }))
  // The gift must stay last. The texts below find their reward id by the index in `seedRewards`,
  // and a gift at the front would shift all of them by one.
  const ids = await tx
    .insert(reward)
    .values([...rows, seedGift])
    .returning({ id: reward.id })
  // The `content` keys that no seeded reward fills. They are spread in first, and the two
  // after-claim texts are added to them.
  const noTexts = {
    after_claim_graphic_url: '',
    after_claim_cta: '',
    unavailable_claim_title: '',
    unavailable_claim_body: '',
    unavailable_claim_graphic_url: '',
    unavailable_claim_cta: '',
  }
  await tx.insert(rewardLocalization).values(
    seedRewards.flatMap(({ autoClaim, link, headline, actionName }, index) =>
      languages.map((language) => ({
        rewardId: ids[index]?.id as number,
        language,
        isActive: true,
        baseLink: link,
        headline: translate(headline, language),
        actionName: translate(actionName, language),
        disabledActionName: translate(rewardClaimedLabel, language),
        content: {
          ...noTexts,
          // Without `autoClaim`, a tap only opens the task, and grants no coins yet.
          after_claim_title: autoClaim ? translate(rewardAfterClaim.title, language) : '',
          after_claim_body: autoClaim ? translate(rewardAfterClaim.body, language) : '',
        },
      })),
    ),
  )
}

/** The version is a hash of this file and its data, so every change creates a new database. */
export const seed: Seed = {
  version: createHash('sha256')
    .update(readFileSync(__filename))
    .update(
      JSON.stringify([
        seedSeries,
        seriesTranslations,
        seedShelves,
        promotedSeries,
        seedTags,
        seedRewards,
        seedGift,
        seedSeries.map(({ slug, episodes }) => subtitlesPath(slug, episodes, 'en')),
      ]),
    )
    .digest('hex'),
  // Drizzle commits when the callback resolves and rolls back when it throws, so the helpers must
  // be awaited and must use `tx` instead of `db`.
  insert: (db) =>
    db.transaction(async (tx) => {
      const seriesId = await insertSeries(tx)
      await insertShelves(tx, seriesId)
      await insertRewards(tx)
    }),
}
