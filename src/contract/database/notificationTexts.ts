/*
 * Stores notification and e-mail texts by language, group and type, and attaches them to series or
 * to their localizations. Deleting a text, series or localization deletes the attachments that
 * refer to it, but removing an attachment leaves the text.
 */
import { index, integer, serial, text } from 'drizzle-orm/pg-core'
import { createInsertSchema } from 'drizzle-zod'
import { morvelatv, seriesLanguage, timestamptz } from './base'
import { series, seriesLocalization } from './series'

export const qnvNotificationType = morvelatv.enum('qnv_notification_type', [
  'header',
  'body',
  'sequel_header',
  'sequel_body',
  'teaser',
  'email_subject',
  'email_preheader',
  'email_title',
  'email_body',
  'email_reason',
  'email_misc',
  'release_header',
  'release_body',
  'deep_link',
])

/**
 * The database doesn't enforce one text per group, language and type, so a query can find several.
 * In raw SQL, "group" and "notificationType" need quotes: the first is a reserved word, the second
 * has a capital letter.
 */
export const notificationText = morvelatv.table('notification_text', {
  id: serial().primaryKey(),
  content: text().notNull(),
  language: seriesLanguage().notNull(),
  group: integer().notNull(),
  notificationType: qnvNotificationType('notificationType').notNull(),
  createdAt: timestamptz('created_at').defaultNow(),
  updatedAt: timestamptz('updated_at').defaultNow(),
  aiUpdatedAt: timestamptz('ai_updated_at'),
  deletedAt: timestamptz('deleted_at'),
})

export const notificationTextInsert = createInsertSchema(notificationText)

/**
 * Both targets are nullable, so a row can name a series, a localization, both or neither.
 */
export const notificationTextSeries = morvelatv.table(
  'notification_text_series',
  {
    id: serial().primaryKey(),
    notificationTextId: integer('notification_text_id')
      .notNull()
      .references(() => notificationText.id, { onDelete: 'cascade' }),
    seriesId: integer('series_id').references(() => series.id, { onDelete: 'cascade' }),
    seriesLocalizationId: integer('series_localization_id').references(() => seriesLocalization.id, {
      onDelete: 'cascade',
    }),
    createdAt: timestamptz('created_at').defaultNow(),
  },
  (t) => [index('series_id').on(t.seriesId), index('series_localization_id').on(t.seriesLocalizationId)],
)
