/*
 * Stores the metadata of episode videos and the settings for splitting the video of a series into
 * episodes. Both tables share one orientation enum, which is optional in the metadata and defaults
 * to vertical for splitting. They hold the series id as a plain integer, so deleting a series
 * leaves their rows in place.
 */
import { index, integer, jsonb, serial, text, unique } from 'drizzle-orm/pg-core'
import { morvelatv, timestamptz } from './base'
import type { VideoSplit } from './documents'
import { branch } from './episodes'

export const orientation = morvelatv.enum('episode_splitting_orientation', [
  'vertical',
  'horizontal',
  'liquid',
])

export const metadataProvider = morvelatv.enum('metadata_provider', ['bunny'])

/**
 * The caller supplies `uid`. A row inserted without a duration gets 0 rather than null.
 */
export const episodeMetadata = morvelatv.table(
  'episode_metadata',
  {
    uid: text().primaryKey(),
    provider: metadataProvider('metadata_provider').default('bunny').notNull(),
    seriesId: integer('series_id'),
    orientation: orientation(),
    durationInMs: integer('durationInMs').default(0).notNull(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
  },
  (t) => [index('episode_metadata_series_id_idx').on(t.seriesId)],
)

/**
 * A series has at most one row per orientation. Deleting the branch keeps the row and sets
 * `branchId` to null. The type of the two split lists exists at compile time only, and both may be
 * null.
 */
export const isquelEpisodeSplitting = morvelatv.table(
  'isquel_episode_splitting',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id').notNull(),
    orientation: orientation().default('vertical').notNull(),
    originalFileName: text('original_file_name'),
    splits: jsonb().$type<VideoSplit[]>(),
    newSplits: jsonb('new_splits').$type<VideoSplit[]>(),
    ffmpegFlags: jsonb('ffmpeg_flags'),
    startingEpisodeNumber: integer('starting_episode_number').default(1).notNull(),
    branchId: integer('branch_id').references(() => branch.id, { onDelete: 'set null' }),
    fps: integer().default(24).notNull(),
  },
  (t) => [unique().on(t.seriesId, t.orientation)],
)
