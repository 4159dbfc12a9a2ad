/*
 * Holds the push tokens of visitors, the messages to send with their progress, and the result for
 * single devices. Groups and receipts share a messageId, but no foreign key ties them, so receipts
 * can exist without a group and remain after it is deleted.
 */
import { bigserial, boolean, index, integer, serial, text, uuid } from 'drizzle-orm/pg-core'
import { morvelatv, timestamptz } from './base'

/**
 * The order matters beyond the code: PostgreSQL sorts enum values in the order of their
 * declaration, so 'failed' comes after 'completed'.
 */
export const pushNotificationGroupProcessStatus = [
  'not-started',
  'in-progress',
  'in-progress-by-schedule',
  'completed',
  'failed',
] as const
const processStatus = morvelatv.enum('push_notification_process_status', pushNotificationGroupProcessStatus)

export const timeForNotification = ['server', 'user'] as const
const timeZoneMode = morvelatv.enum('time_for_notification', timeForNotification)

/**
 * Visitor, device and token are each unique on their own, not as a combination. If device A is
 * stored for visitor 1, inserting it for visitor 2 fails even with a new token, and an upsert on
 * the visitor alone doesn't catch that conflict.
 */
export const visitorPushTokens = morvelatv.table('visitor_push_tokens', {
  id: serial().primaryKey(),
  visitorId: uuid('visitor_id').notNull().unique(),
  deviceId: text('device_id').notNull().unique(),
  token: text().notNull().unique(),
  os: text().notNull(),
  revoked: boolean().default(false).notNull(),
  createdAt: timestamptz('created_at').defaultNow().notNull(),
  updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  pushRevokedAt: timestamptz('push_revoked_at'),
  pushAuthorizedAt: timestamptz('push_authorized_at'),
  source: text(),
})

/**
 * The scheduled time is text, so the database neither checks its format nor compares it as a time.
 * The time zone mode is a separate column and is 'server' unless set. The counters start at 0 and
 * are independent columns; no constraint makes them add up.
 */
export const pushNotificationGroup = morvelatv.table('push_notification_group', {
  id: bigserial({ mode: 'number' }).primaryKey(),
  internalName: text('internal_name'),
  messageId: text('message_id').notNull().unique(),
  language: text().default('en').notNull(),
  os: text('os_name').notNull(),
  title: text().notNull(),
  subtitle: text(),
  body: text().notNull(),
  status: processStatus().default('not-started').notNull(),
  progress: integer().default(0).notNull(),
  successful: integer().default(0).notNull(),
  unsuccessful: integer().default(0).notNull(),
  scheduledFor: text('scheduled_for'),
  scheduledForTZMode: timeZoneMode('scheduled_for_tz_mode').default('server').notNull(),
  lastProcessedTimezone: text('last_processed_timezone'),
  createdAt: timestamptz('created_at').defaultNow().notNull(),
  updatedAt: timestamptz('updated_at').defaultNow().notNull(),
})

/**
 * The receipt's ID, its collection time and the error columns are nullable, so a row can be
 * written at the attempt and completed later. The status is free text, unlike the enum of the
 * group.
 */
export const pushNotificationReceipt = morvelatv.table(
  'push_notification_receipt',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    deviceId: text('device_id').notNull(),
    osName: text('os_name').default('unknown').notNull(),
    expoPushToken: text('expo_push_token').notNull(),
    messageId: text('message_id'),
    status: text().notNull(),
    receiptId: text('receipt_id'),
    errorMessage: text('error_message'),
    errorDetails: text('error_details'),
    receiptCollectedAt: timestamptz('receipt_collected_at'),
    attemptedSendAt: timestamptz('attempted_send_at').defaultNow().notNull(),
  },
  (t) => [
    index('push_notification_receipt_user_id_idx').on(t.userId),
    index('message_id_idx').on(t.messageId),
    index('push_notification_receipt_expo_push_token_idx').on(t.expoPushToken),
    index('receipt_id_idx').on(t.receiptId),
  ],
)
