/*
 * Defines series and their translations, on which most of the other content tables build. A series
 * holds the texts and images of its own language, and a localization repeats these columns for
 * another one. Branch settings, tests, cast and tags are also kept as JSON in the row, so they can
 * be read without joins, but PostgreSQL doesn't check the IDs inside them.
 */
import { sql } from 'drizzle-orm'
import { boolean, index, integer, jsonb, numeric, serial, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema, createSelectSchema } from 'drizzle-zod'
import { promotedForPlatformTypeValues, seriesStatuses } from '../constants'
import { morvelatv, seriesLanguage, timestamptz } from './base'
import type { BranchDistribution, BranchEntry, CastMemberIds, MetadataTests, TagIds } from './documents'

const seriesType = morvelatv.enum('series_type', ['vertical_video', 'horizontal_video', 'audiobook'])

/** All combinations of one to three platforms. A series for all four isn't exclusive. */
export const exclusiveForPlatforms = morvelatv.enum('exclusive_for_platforms_enum', [
  ...promotedForPlatformTypeValues,
  'mobile+web',
  'mobile+roku',
  'mobile+apple_tv',
  'web+roku',
  'web+apple_tv',
  'roku+apple_tv',
  'mobile+web+roku',
  'mobile+web+apple_tv',
  'mobile+roku+apple_tv',
  'web+roku+apple_tv',
])

/**
 * Takes its values from the shared list in the constants, so a change there also needs a migration
 * of this enum.
 */
export const visibilityStatus = morvelatv.enum('visibility_status', seriesStatuses)

/**
 * The types given to the JSON columns exist only at compile time; neither Drizzle nor the database
 * checks the content. When a cast member, tag or branch is deleted, its ID stays in the JSON until
 * the row is updated. Drizzle returns the numeric shelveOrder as a string, so convert it before
 * comparing: as strings, '10' sorts before '9'. The root and parent series are plain text without
 * foreign keys. The trigram index on the title is used only by queries on lower(title).
 */
export const series = morvelatv.table(
  'series',
  {
    id: serial().primaryKey(),
    title: text().notNull(),
    coverUrl: text('cover_url').notNull(),
    summary: text().notNull(),
    schemaVersion: integer('schema_version').default(0).notNull(),
    shelveOrder: numeric('shelve_order').notNull(),
    slug: text().notNull().unique(),
    seriesRoot: text('series_root'),
    parentSeries: text('parent_series'),
    morvelaOriginalStoryId: text('morvela_original_story_id'),
    language: seriesLanguage().default('en').notNull(),
    successRate: integer('success_rate').default(0).notNull(),
    listedForRecommendations: boolean('listed_for_recommendations').default(false).notNull(),
    branchAllocationSet: jsonb('branch_allocation_set').$type<BranchEntry[]>().default([]).notNull(),
    branchDistributions: jsonb('branch_distributions').$type<BranchDistribution[]>().default([]).notNull(),
    metadataABTests: jsonb('metadata_ab_tests').$type<MetadataTests>(),
    exclusiveForPlatforms: exclusiveForPlatforms('exclusive_for_platforms'),
    type: seriesType().default('vertical_video').notNull(),
    episodesCount: integer('episodes_count').default(0).notNull(),
    promotionalCoverUrl: text('promotional_cover_url').default('').notNull(),
    promotionalImageUrlHorizontal: text('promotional_image_url_horizontal'),
    bannerUrl: text('banner_url'),
    thinBannerUrl: text('thin_banner_url'),
    promotionalImageUrl: text('promotional_image_url'),
    isActive: boolean('is_active').default(false).notNull(),
    isComingSoon: boolean('is_coming_soon').default(false).notNull(),
    visibilityStatus: visibilityStatus('visibility_status'),
    isPartnerContent: boolean('is_partner_content').default(false).notNull(),
    partnerPublisher: text('partner_publisher').default('').notNull(),
    castMembers: jsonb('castMembers').$type<CastMemberIds>(),
    tags: jsonb().$type<TagIds>(),
    releasedAt: timestamptz('released_at'),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow(),
    aiUpdatedAt: timestamptz('ai_updated_at'),
  },
  (t) => [
    index('series_slug_idx').on(t.slug),
    index('series_series_root_idx').on(t.seriesRoot),
    index('series_parent_series_idx').on(t.parentSeries),
    index('series_title_trgm_lower_idx').using('gin', sql`lower(${t.title}) gin_trgm_ops`),
  ],
)

/**
 * Describes a row as read: nullable columns must be present, though their value may be null.
 */
export const seriesSelect = createSelectSchema(series)
/**
 * Requires title, coverUrl, summary, shelveOrder and slug, with shelveOrder as a string. Since a
 * series is inactive by default, one inserted with just these stays inactive until it is updated.
 */
export const seriesInsert = createInsertSchema(series)

/**
 * There is one row per series and language, deleted together with the series. Title, summary and
 * cover are required, so a partial translation can't be stored with nulls in them. Activation is
 * separate from that of the series, and both default to false. No constraint prevents a row in the
 * language of the series itself.
 */
export const seriesLocalization = morvelatv.table(
  'series_localization',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    language: seriesLanguage().notNull(),
    isActive: boolean('is_active').default(false).notNull(),
    title: text().notNull(),
    summary: text().notNull(),
    coverUrl: text('cover_url').notNull(),
    promotionalCoverUrl: text('promotional_cover_url').default('').notNull(),
    promotionalImageUrlHorizontal: text('promotional_image_url_horizontal'),
    bannerUrl: text('banner_url'),
    thinBannerUrl: text('thin_banner_url'),
    promotionalImageUrl: text('promotional_image_url'),
    castMembers: jsonb('castMembers').$type<CastMemberIds>(),
    tags: jsonb().$type<TagIds>(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow(),
  },
  (t) => [
    unique().on(t.seriesId, t.language),
    index('series_localization_language_idx').on(t.language),
    index('is_active_idx').on(t.isActive),
    index('series_localization_title_trgm_idx').using('gin', sql`lower(${t.title}) gin_trgm_ops`),
  ],
)

export const seriesLocalizationSelect = createSelectSchema(seriesLocalization)
/**
 * Requires the series, language, title, summary and cover. It checks only the shape of the data: a
 * duplicate language or an unknown series is found by the database on insert.
 */
export const seriesLocalizationInsert = createInsertSchema(seriesLocalization)
