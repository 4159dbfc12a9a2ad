/*
 * Keeps the current viewing state of a user in a series, and separate histories of branch changes
 * and progress resets. The references to series and to the current episode have no cascade, so
 * PostgreSQL refuses to delete a series or episode that is still in use here. Branch IDs are plain
 * numbers, which remain after the branch is gone.
 */
import { bigserial, boolean, index, integer, json, serial, text, unique } from 'drizzle-orm/pg-core'
import { morvelatv, timestamptz } from './base'
import { episode } from './episodes'
import { series } from './series'

/**
 * A new reason must be added to the database's enum by a migration before a row can use it.
 */
export const progressResetReason = morvelatv.enum('progress_reset_reason', ['by-customer-support'])

/**
 * There is one row per user and series, so saving progress again means updating that row. The
 * current episode is required, which means that a row can't exist before an episode is known.
 * Deleting a branch fails if the cascade would delete an episode that is some user's current one.
 */
export const seriesProgress = morvelatv.table(
  'series_progress',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id),
    nextBranchId: integer('next_branch_id'),
    branchId: integer('branch_id'),
    branchName: text('branch_name'),
    metadataVariantId: text('metadata_variant_id'),
    currentEpisodeId: integer('current_episode_id')
      .notNull()
      .references(() => episode.id),
    currentPosition: integer('current_position').notNull(),
    currentDuration: integer('current_duration').default(0).notNull(),
    maxEpisodeNumberReached: integer('max_episode_number_reached').notNull(),
    globalMaxUnlockedEpisodeNumber: integer('global_max_unlocked_episode_number').default(0).notNull(),
    isCompleted: boolean('is_completed').default(false).notNull(),
    seriesSlug: text('series_slug').default('unknown').notNull(),
    isAutoUnlock: boolean('is_auto_unlock'),
    appVersion: text('app_version'),
    countdownExpiresAt: timestamptz('countdown_expires_at'),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
  },
  (t) => [unique().on(t.userId, t.seriesId)],
)

/**
 * The previous branch may be null, for a user who comes from an episode without one, but the next
 * branch is required. Names and slug are stored beside the IDs, so an entry stays readable after a
 * rename. A user can have several entries for the same series.
 */
export const branchMigration = morvelatv.table('branch_migration', {
  id: serial().primaryKey(),
  userId: text('user_id').notNull(),
  seriesId: integer('series_id')
    .notNull()
    .references(() => series.id),
  seriesSlug: text('series_slug').notNull(),
  previousEpisodeId: integer('previous_episode_id').notNull(),
  previousBranchId: integer('previous_branch_id'),
  previousBranchName: text('previous_branch_name'),
  nextEpisodeId: integer('next_episode_id').notNull(),
  nextBranchId: integer('next_branch_id').notNull(),
  nextBranchName: text('next_branch_name').notNull(),
  source: text().notNull(),
  appVersion: text('app_version'),
  completedAt: timestamptz('completed_at').defaultNow().notNull(),
})

/**
 * Nothing is unique besides the ID, so repeated resets of one series each keep their own row.
 */
export const progressResetHistory = morvelatv.table(
  'progress_reset_history',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id),
    resetFrom: integer('reset_from').notNull(),
    resetTo: integer('reset_to').notNull(),
    reason: progressResetReason().notNull(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    metadata: json(),
  },
  (t) => [
    index('progress_reset_history_user_id_idx').on(t.userId),
    index('progress_reset_history_series_id_idx').on(t.seriesId),
  ],
)
