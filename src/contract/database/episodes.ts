/*
 * Models the branches and episodes of a series. An episode can name one branch in its own
 * branchId, or be linked to several through branchEpisode, where the link has its own type, number
 * and cost. Deleting a series cascades to its branches and episodes, and from there to
 * localizations and links. The defaults of updatedAt apply only on insert, so an update has to set
 * the column itself.
 */
import { boolean, index, integer, jsonb, serial, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema, createSelectSchema } from 'drizzle-zod'
import { morvelatv, seriesLanguage, timestamptz } from './base'
import { series } from './series'

export const episodeType = morvelatv.enum('episode_type', ['episode', 'trailer'])

/**
 * Names are unique within a series, so two series can each have a branch with the same name. A new
 * branch starts inactive and with chance 0 unless the insert says otherwise.
 */
export const branch = morvelatv.table(
  'branch',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    name: text().notNull(),
    chance: integer().default(0).notNull(),
    isActive: boolean('is_active').default(false).notNull(),
    isDeprecated: boolean('is_deprecated').default(false).notNull(),
    comment: text(),
    notes: text(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow(),
  },
  (t) => [unique().on(t.seriesId, t.name)],
)

export const branchSelect = createSelectSchema(branch)
/**
 * Needs only seriesId and name; the rest is nullable or has a default.
 */
export const branchInsert = createInsertSchema(branch)

/**
 * Nulls count as equal in the unique constraint: series 7 can have only one episode 1 without a
 * branch, but another episode 1 in branch 3. With PostgreSQL's usual rule, the rows without a
 * branch could repeat. The type isn't part of the key, so a trailer and an episode can't share a
 * number there either. Deleting a branch also deletes the episodes that name it in branchId.
 */
export const episode = morvelatv.table(
  'episode',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    type: episodeType().default('episode').notNull(),
    branchId: integer('branch_id').references(() => branch.id, { onDelete: 'cascade' }),
    posterUrl: text('poster_url').notNull(),
    streamUrl: text('stream_url').notNull(),
    title: text().notNull(),
    subtitlesUrl: text('subtitles_url'),
    horizontalSubtitlesUrl: text('horizontal_subtitles_url'),
    isDeprecated: boolean('is_deprecated').default(false).notNull(),
    verticalStreamId: text('vertical_stream_id'),
    horizontalStreamId: text('horizontal_stream_id'),
    liquidStreamId: text('liquid_stream_id'),
    verticalOriginalFileName: text('vertical_original_file_name'),
    horizontalOriginalFileName: text('horizontal_original_file_name'),
    liquidOriginalFileName: text('liquid_original_file_name'),
    number: integer().notNull(),
    cost: integer().notNull(),
    notes: text(),
    episodeFlavors: jsonb('episode_flavors').$type<string[]>(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow(),
  },
  (t) => [
    index('episode_number_idx').on(t.number),
    index('episode_branch_id_idx').on(t.branchId),
    unique('default_number_when_branch_is_null').on(t.number, t.seriesId, t.branchId).nullsNotDistinct(),
  ],
)

export const episodeSelect = createSelectSchema(episode)
/**
 * Number and cost have no default here, so both must be given even for a free episode.
 */
export const episodeInsert = createInsertSchema(episode)

/**
 * Holds at most one row per episode and language, which makes that pair usable as the conflict
 * target of an upsert.
 */
export const episodeLocalization = morvelatv.table(
  'episode_localization',
  {
    id: serial().primaryKey(),
    episodeId: integer('episode_id')
      .notNull()
      .references(() => episode.id, { onDelete: 'cascade' }),
    language: seriesLanguage().notNull(),
    subtitlesUrl: text('subtitles_url'),
    horizontalSubtitlesUrl: text('horizontal_subtitles_url'),
    liquidSubtitlesUrl: text('liquid_subtitles_url'),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow(),
  },
  (t) => [
    unique().on(t.episodeId, t.language),
    index('episode_localization_language_idx').on(t.language),
    index('episode_localization_episode_id_idx').on(t.episodeId),
  ],
)

/**
 * An episode can occur once per branch, but the number isn't unique, so the database accepts two
 * episodes with the same number in one branch. The type can be null despite its default, because
 * an explicit null overrides the default.
 */
export const branchEpisode = morvelatv.table(
  'branch_episode',
  {
    id: serial().primaryKey(),
    branchId: integer('branch_id')
      .notNull()
      .references(() => branch.id, { onDelete: 'cascade' }),
    episodeId: integer('episode_id')
      .notNull()
      .references(() => episode.id, { onDelete: 'cascade' }),
    type: episodeType().default('episode'),
    number: integer().notNull(),
    cost: integer().default(0).notNull(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow(),
  },
  (t) => [
    unique().on(t.branchId, t.episodeId),
    index('branch_episode_episode_id_idx').on(t.episodeId),
    index('branch_episode_number_idx').on(t.number),
    index('branch_episode_branch_id_idx').on(t.branchId),
  ],
)
