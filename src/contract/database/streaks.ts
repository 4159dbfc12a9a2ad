/*
 * Stores the check-ins of users on two levels: one row per user with the current state, and a log
 * with one row per user and local date. The state row also carries the progress of a picture
 * puzzle. No table here declares a foreign key, so the code that writes the rows has to keep user
 * ids and puzzle image ids consistent.
 */
import { bigserial, boolean, index, integer, jsonb, text, uniqueIndex } from 'drizzle-orm/pg-core'
import { morvelatv, timestamptz } from './base'

/**
 * The user id is the primary key, so a repeated write for the same user has to be an update or an
 * upsert. Counters start at 0 and the lists at `[]`, and neither can be null, but the dates and
 * image ids may be. The `jsonb` columns have no declared type, so TypeScript sees them as
 * `unknown` and their content must be validated or cast.
 */
export const streak = morvelatv.table('streak', {
  userId: text('user_id').primaryKey(),
  currentStreakCount: integer('current_streak_count').default(0).notNull(),
  longestStreakCount: integer('longest_streak_count').default(0).notNull(),
  lastCheckinDate: timestamptz('last_checkin_date'),
  lastCheckinUtc: timestamptz('last_checkin_utc'),
  lastCheckinLocalDate: text('last_checkin_local_date'),
  lastCheckinTimezoneOffsetMinutes: integer('last_checkin_timezone_offset_minutes'),
  weeklyCycleDay: integer('weekly_cycle_day'),
  weeklyCycleStartDate: timestamptz('weekly_cycle_start_date'),
  totalCheckins: integer('total_checkins').default(0).notNull(),
  streakBrokenAt: timestamptz('streak_broken_at'),
  previousStreakCount: integer('previous_streak_count'),
  popupConsecutiveDismissals: integer('popup_consecutive_dismissals').default(0).notNull(),
  popupSuppressedUntil: timestamptz('popup_suppressed_until'),
  currentPuzzleImageId: text('current_puzzle_image_id'),
  nextPuzzleImageId: text('next_puzzle_image_id'),
  revealedPieces: jsonb('revealed_pieces').default([]).notNull(),
  pieceRevealOrder: jsonb('piece_reveal_order').default([]).notNull(),
  piecesPerDay: jsonb('pieces_per_day').default([]).notNull(),
  puzzleImagesSeen: jsonb('puzzle_images_seen').default([]).notNull(),
  puzzleImagesCompleted: jsonb('puzzle_images_completed').default([]).notNull(),
  pendingReminderId: text('pending_reminder_id'),
  pendingReminderTargetUtc: timestamptz('pending_reminder_target_utc'),
  createdAt: timestamptz('created_at').defaultNow(),
  updatedAt: timestamptz('updated_at').defaultNow(),
})

/**
 * The unique index allows one row per user and local date: a second insert for "2030-01-02"
 * conflicts, even if its server timestamp differs. The local date is text, so it must be written
 * in one fixed format, as "2030-1-2" would count as another day.
 */
export const streakCheckinLog = morvelatv.table(
  'streak_checkin_log',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    serverTimestamp: timestamptz('server_timestamp').defaultNow().notNull(),
    clientReportedTimestamp: timestamptz('client_reported_timestamp'),
    checkinLocalDate: text('checkin_local_date').notNull(),
    checkinTimezoneOffsetMinutes: integer('checkin_timezone_offset_minutes'),
    streakCountAtCheckin: integer('streak_count_at_checkin').notNull(),
    deviceId: text('device_id'),
    ipAddress: text('ip_address'),
  },
  (t) => [
    index('streak_checkin_log_user_id_idx').on(t.userId),
    index('streak_checkin_log_server_timestamp_idx').on(t.serverTimestamp),
    index('streak_checkin_log_user_server_ts_idx').on(t.userId, t.serverTimestamp),
    uniqueIndex('streak_checkin_log_user_local_date_uq').on(t.userId, t.checkinLocalDate),
  ],
)

/**
 * The id has no default, so the insert must supply it. A new image is active unless the insert
 * says otherwise.
 */
export const puzzleImages = morvelatv.table('puzzle_images', {
  id: text().primaryKey(),
  imageUrl: text('image_url').notNull(),
  isActive: boolean('is_active').default(true).notNull(),
  createdAt: timestamptz('created_at').defaultNow(),
})
