/*
 * Models tags, their names in each language and their assignment to series. The tag itself holds
 * what doesn't depend on the language, such as the slug and the kind. Rows in all three tables can
 * be marked with a deletion date instead of being removed. The cascades react to real deletes
 * only, so setting the date on a tag leaves its names and assignments unchanged.
 */
import { sql } from 'drizzle-orm'
import { index, integer, serial, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema, createSelectSchema } from 'drizzle-zod'
import { morvelatv, seriesLanguage, timestamptz } from './base'
import { series } from './series'

export const tagKinds = morvelatv.enum('tag_kind', ['character', 'setting', 'storyline'])

/**
 * The slug stays taken while a row with a deletion date exists, because the unique constraint
 * covers those rows too.
 */
export const tag = morvelatv.table(
  'tag',
  {
    id: serial().primaryKey(),
    slug: text().notNull().unique(),
    description: text(),
    tagKind: tagKinds('tag_kind'),
    createdAt: timestamptz('created_at').defaultNow(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    deletedAt: timestamptz('deleted_at'),
  },
  (t) => [index('tag_slug_idx').on(t.slug)],
)

export const tagSelect = createSelectSchema(tag)
export const tagInsert = createInsertSchema(tag)

/**
 * A tag has one name per language. The trigram index covers `lower(name)`, so a search can use it
 * only if it filters on the same expression, for example `lower(name) LIKE '%love%'`. Creating the
 * index requires the Postgres extension `pg_trgm`.
 */
export const tagLocalization = morvelatv.table(
  'tag_localization',
  {
    id: serial().primaryKey(),
    tagId: integer('tag_id')
      .notNull()
      .references(() => tag.id, { onDelete: 'cascade' }),
    language: seriesLanguage().notNull(),
    name: text().notNull(),
    createdAt: timestamptz('created_at').defaultNow(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    deletedAt: timestamptz('deleted_at'),
  },
  (t) => [
    unique().on(t.tagId, t.language),
    index('tag_localization_name_trgm_idx').using('gin', sql`lower(${t.name}) gin_trgm_ops`),
  ],
)

export const tagLocalizationInsert = createInsertSchema(tagLocalization)

/**
 * To assign a tag again after its row was marked as deleted, clear `deletedAt` on that row, since
 * a second insert of the same pair conflicts.
 */
export const tagSeries = morvelatv.table(
  'tag_series',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    tagId: integer('tag_id')
      .notNull()
      .references(() => tag.id, { onDelete: 'cascade' }),
    createdAt: timestamptz('created_at').defaultNow(),
    deletedAt: timestamptz('deleted_at'),
  },
  (t) => [unique().on(t.seriesId, t.tagId)],
)
