/*
 * Stores the input and the send history of recommendations: metrics and embeddings of series,
 * embeddings of users, and counts of what was sent to whom. The series IDs have no foreign keys,
 * so deleting a series leaves its rows here, and readers must cope with IDs that no longer exist.
 */
import { bigserial, index, integer, jsonb, real, serial, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema } from 'drizzle-zod'
import { morvelatv, seriesLanguage, timestamptz } from './base'

/**
 * The series ID is itself the primary key, so the caller must supply it and a series has at most
 * one row. The score is a 4-byte float with about six significant digits, so don't compare it for
 * exact equality.
 */
export const seriesMetrics = morvelatv.table('series_metrics', {
  seriesId: integer('series_id').primaryKey(),
  shareCount: integer('share_count').default(0).notNull(),
  cltvScore: real('cltv_score').default(0).notNull(),
})

/**
 * The index on the series isn't unique, so one series can have several items, for example with
 * different streams.
 */
export const forYouPageItems = morvelatv.table(
  'for_you_page_items',
  {
    id: serial().primaryKey(),
    streamId: text('stream_id'),
    seriesId: integer('series_id').notNull(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  },
  (t) => [index('for_you_page_items_series_id_idx').on(t.seriesId)],
)

/**
 * Nulls count as equal in the unique constraint, so series 7 can have one row without a language
 * next to one for 'en', but not two without a language.
 */
export const recommendationSeriesStore = morvelatv.table(
  'recommendation_series_store',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id').notNull(),
    embeddings: jsonb().notNull(),
    language: seriesLanguage(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  },
  (t) => [
    index('recommendation_series_store_series_id_idx').on(t.seriesId),
    unique().on(t.seriesId, t.language).nullsNotDistinct(),
  ],
)

export const recommendationSeriesStoreInsert = createInsertSchema(recommendationSeriesStore)

/**
 * A user has at most one row, so new embeddings replace the old ones instead of adding to a
 * history.
 */
export const recommendationUserStore = morvelatv.table(
  'recommendation_user_store',
  {
    id: serial().primaryKey(),
    userId: text('user_id').notNull(),
    embeddings: jsonb().notNull(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  },
  (t) => [index('recommendation_user_store_user_id_idx').on(t.userId), unique().on(t.userId)],
)

export const recommendationUserStoreInsert = createInsertSchema(recommendationUserStore)

/**
 * One row stands for all sends of a series to a user. A second insert for the pair fails, so a
 * repeated send has to update the count and latestSentAt instead.
 */
export const iterableRecommendationNotification = morvelatv.table(
  'iterable_recommendation_notification',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    seriesId: integer('series_id').notNull(),
    timesSent: integer('times_sent').notNull(),
    earliestSentAt: timestamptz('earliest_sent_at').notNull(),
    latestSentAt: timestamptz('latest_sent_at').notNull(),
    createdAt: timestamptz('created_at').defaultNow(),
    updatedAt: timestamptz('updated_at').defaultNow(),
  },
  (t) => [
    index('iterable_notification_user_series_idx').on(t.userId, t.seriesId),
    unique().on(t.userId, t.seriesId),
  ],
)

export const iterableRecommendationNotificationInsert = createInsertSchema(iterableRecommendationNotification)
