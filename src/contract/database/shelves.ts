/*
 * Defines the Postgres tables that group series into shelves and promote single series, with the
 * zod schemas derived from them. A shelf reaches its series through a join table, so a series can
 * be on several shelves with its own position on each. Promotions bypass the shelves and point to
 * a series directly. Deleting a series also deletes its rows in both places, while deleting a
 * shelf removes its join rows but leaves the series.
 */
import { boolean, index, integer, json, serial, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema, createSelectSchema } from 'drizzle-zod'
import { promotedForPlatformTypeValues, promotedForUserTypeValues } from '../constants'
import type { LanguageCode } from '../languageCodes'
import { morvelatv, seriesLanguage, timestamptz } from './base'
import { series } from './series'

export const platformType = morvelatv.enum('platform_enum', promotedForPlatformTypeValues)

export const promotedForEnum = morvelatv.enum('promoted_for_enum', promotedForUserTypeValues)

/**
 * A new shelf starts inactive, so it has to be activated explicitly. `titleTranslations` defaults
 * to an empty map but is nullable, so readers have to handle null, an empty map and a missing
 * language.
 */
export const shelf = morvelatv.table('shelf', {
  id: serial().primaryKey(),
  slug: text().notNull().unique(),
  internalName: text('internal_name').notNull(),
  internalDescription: text('internal_description'),
  isActive: boolean('is_active').default(false).notNull(),
  isDeveloperShelf: boolean('is_developer_shelf').default(false).notNull(),
  createdAt: timestamptz('created_at').defaultNow().notNull(),
  titleTranslations: json('title_translations').$type<Partial<Record<LanguageCode, string>>>().default({}),
  defaultOrder: integer('default_order').default(0).notNull(),
})

/**
 * Columns that are nullable or have a default are optional here, so `slug` and `internalName` are
 * enough for a valid insert.
 */
export const shelfInsert = createInsertSchema(shelf)

export const seriesShelf = morvelatv.table(
  'series_shelves',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    shelfId: integer('shelf_id')
      .notNull()
      .references(() => shelf.id, { onDelete: 'cascade' }),
    order: integer().notNull(),
    isFixed: boolean('is_fixed'),
  },
  (t) => [unique().on(t.id, t.seriesId, t.shelfId)],
)

export const seriesShelfInsert = createInsertSchema(seriesShelf)

/**
 * A series has at most one promotion for each combination of language, user type and platform. The
 * dates aren't part of that key, so a second period for the same combination has to change the
 * existing row instead of adding one.
 */
export const contentPromotion = morvelatv.table(
  'content_promotion',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    userType: promotedForEnum('user_type').notNull(),
    platformType: platformType('platform_type').notNull(),
    language: seriesLanguage().default('en').notNull(),
    order: integer().notNull(),
    startDate: timestamptz('start_date'),
    endDate: timestamptz('end_date'),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  },
  (t) => [
    index('content_promotion_series_id_idx').on(t.seriesId),
    unique().on(t.seriesId, t.language, t.userType, t.platformType),
  ],
)

export const contentPromotionSelect = createSelectSchema(contentPromotion)
export const contentPromotionInsert = createInsertSchema(contentPromotion)
