/*
 * Stores cast members and links them to series through a join table, with Zod schemas derived from
 * the member table. Deleting a series or a member row also deletes its links, whereas setting
 * deletedAt is a plain update that leaves them in place.
 */
import { sql } from 'drizzle-orm'
import { date, index, integer, serial, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema, createSelectSchema } from 'drizzle-zod'
import { morvelatv, timestamptz } from './base'
import { series } from './series'

/**
 * The trigram index needs the pg_trgm extension and helps only queries that use the same
 * expression: 'Ann' and 'Lee' are indexed as 'ann lee'.
 */
export const castMember = morvelatv.table(
  'cast_member',
  {
    id: serial().primaryKey(),
    firstName: text('firstName').notNull(),
    lastName: text('lastName').notNull(),
    dateOfBirth: date('date_of_birth'),
    gender: text(),
    heightInInches: integer('height_in_inches'),
    socialLinkFacebook: text('social_link_facebook'),
    socialLinkInstagram: text('social_link_instagram'),
    socialLinkOthers: text('social_link_others'),
    socialLinkSnapchat: text('social_link_snapchat'),
    socialLinkTiktok: text('social_link_tiktok'),
    socialLinkTwitter: text('social_link_twitter'),
    socialLinkYoutube: text('social_link_youtube'),
    socialImdbNameId: text('social_imdb_name_id'),
    socialsTag: text('socials_tag'),
    description: text(),
    createdAt: timestamptz('created_at').defaultNow(),
    updatedAt: timestamptz('updated_at').defaultNow(),
    deletedAt: timestamptz('deleted_at'),
  },
  (t) => [
    index('cast_name').on(t.firstName, t.lastName),
    index('cast_member_name_trgm_idx').using(
      'gin',
      sql`lower(${t.firstName} || ' ' || ${t.lastName}) gin_trgm_ops`,
    ),
  ],
)

export const castMemberSelect = createSelectSchema(castMember)
/**
 * Only the first and last name are required, because the other columns are nullable or have a
 * default.
 */
export const castMemberInsert = createInsertSchema(castMember)

/**
 * A series and a member can be linked only once, with one role. A row with deletedAt set still
 * occupies the pair, so linking them again means updating that row.
 */
export const castMemberSeries = morvelatv.table(
  'cast_member_series',
  {
    id: serial().primaryKey(),
    seriesId: integer('series_id')
      .notNull()
      .references(() => series.id, { onDelete: 'cascade' }),
    castId: integer('cast_id')
      .notNull()
      .references(() => castMember.id, { onDelete: 'cascade' }),
    role: text().notNull(),
    roleDescription: text('role_description'),
    createdAt: timestamptz('created_at').defaultNow(),
    deletedAt: timestamptz('deleted_at'),
  },
  (t) => [unique().on(t.seriesId, t.castId)],
)
