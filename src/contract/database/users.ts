/*
 * Defines the tables for users, their devices and the transfers from one user id to another. The
 * device table has one row per pair of user and device, so a device used by two users has two
 * rows. Devices and transfers hold user ids as plain text without foreign keys, so their rows can
 * exist before the user's row and remain after it is deleted.
 */
import { bigserial, boolean, index, integer, jsonb, text, unique } from 'drizzle-orm/pg-core'
import { createInsertSchema, createSelectSchema } from 'drizzle-zod'
import { morvelatv, timestamptz } from './base'

/** Platforms of devices. Not to be confused with `platform_enum`, the platforms that content is made for. */
const devicePlatform = morvelatv.enum('platform', ['ios', 'android', 'web'])

/**
 * The id has no default and comes from the caller. `email` is nullable and its index isn't unique,
 * so a lookup by email can return several users. `createdAt` is filled on insert, while
 * `creationTime` stays null until it is written. Index names are unique within a Postgres schema,
 * so a short name such as `email` can't be used again for an index of another table there.
 */
export const user = morvelatv.table(
  'user',
  {
    id: text().primaryKey(),
    email: text(),
    creationTime: timestamptz('creation_time'),
    lastSignInTime: timestamptz('last_sign_in_time'),
    emailVerificationSentAt: timestamptz('email_verification_sent_at'),
    emailVerifiedAt: timestamptz('email_verified_at'),
    firstSignIn: timestamptz('first_sign_in'),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
    graceWatchCount: integer('grace_watch_count'),
  },
  (t) => [
    index('email').on(t.email),
    index('user_created_at_idx').on(t.createdAt),
    index('user_updated_at_idx').on(t.updatedAt),
    index('creation_time_idx').on(t.creationTime),
    index('last_sign_in_time_idx').on(t.lastSignInTime),
    index('first_sign_in_time_idx').on(t.firstSignIn),
  ],
)

export const userSelect = createSelectSchema(user)

/**
 * The unique pair of user and device can serve as the conflict target of an upsert when a known
 * device reports again. Push tokens aren't unique, so the same token can be in the rows of several
 * users. `pushRevoked` has three states, because null differs from false.
 */
export const userDevice = morvelatv.table(
  'user_device',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    deviceId: text('device_id').notNull(),
    deviceModel: text('device_model'),
    deviceType: text('device_type'),
    platform: devicePlatform(),
    osName: text('os_name'),
    osVersion: text('os_version'),
    appVersion: text('app_version'),
    appLanguage: text('app_language'),
    languageTag: text('language_tag'),
    languageCode: text('language_code'),
    regionCode: text('region_code'),
    adId: text('ad_id'),
    platformAdId: text('platform_ad_id'),
    idfa: text(),
    idfv: text(),
    fbclid: text(),
    fbpid: text(),
    googleAdId: text('google_ad_id'),
    timezone: text(),
    timezoneOffset: integer('timezone_offset'),
    expoPushToken: text('expo_push_token'),
    fcmPushToken: text('fcm_push_token'),
    apnsPushToken: text('apns_push_token'),
    pushRevoked: boolean('push_revoked'),
    pushRevokedAt: timestamptz('push_revoked_at'),
    pushAuthorizedAt: timestamptz('push_authorized_at'),
    userAgent: text('user_agent'),
    didCompleteOnboarding: boolean('did_complete_onboarding'),
    firebaseProjectId: text('firebase_project_id'),
    signedOutAt: timestamptz('signed_out_at'),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  },
  (t) => [
    unique().on(t.userId, t.deviceId),
    index('user_device_user_id_idx').on(t.userId),
    index('device_id_idx').on(t.deviceId),
    index('os_name_idx').on(t.osName),
    index('user_device_expo_push_token_idx').on(t.expoPushToken),
    index('timezone_offset_idx').on(t.timezoneOffset),
    index('user_device_updated_at_idx').on(t.updatedAt),
    index('ad_id_idx').on(t.adId),
  ],
)

/**
 * Only `userId` and `deviceId` are required, as all other columns are nullable or have a default.
 */
export const userDeviceInsert = createInsertSchema(userDevice)

/**
 * The pair of users isn't unique, so repeated transfers between them add further rows. `trigger`
 * is free text that the database doesn't restrict, and `result` may be null and is `unknown` to
 * TypeScript.
 */
export const qnvUserTransferHistory = morvelatv.table('qnv_user_transfer_history', {
  id: bigserial({ mode: 'number' }).primaryKey(),
  sourceUserId: text('source_user_id').notNull(),
  targetUserId: text('target_user_id').notNull(),
  trigger: text().notNull(),
  result: jsonb(),
  createdAt: timestamptz('created_at').defaultNow().notNull(),
})

export const qnvUserTransferHistorySelect = createSelectSchema(qnvUserTransferHistory)
