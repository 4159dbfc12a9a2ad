/*
 * Declares the operator routes for coins, progress, account lookups, recommendation data, user
 * transfers and account email. Lookups about one user share `userQuery`, and the small response
 * maps at the top are reused by routes with the same outcomes. Bulk routes take a bare array and
 * derive its entries from the database insert schemas, narrowed to the columns a client may send.
 * Values that may arrive as text are coerced there.
 */
import { z } from 'zod'
import { c } from '../../builder'
import {
  iterableRecommendationNotificationInsert,
  recommendationSeriesStoreInsert,
  recommendationUserStoreInsert,
} from '../../database/recommendations'
import { qnvUserTransferHistorySelect } from '../../database/users'
import { QNVTransferResult } from '../../records/transfer'
import { language, requiredString, userQuery } from '../../values'
import { columns } from '../derive'
import { untyped } from '../responses'

/**
 * The lower bound is 1, not just above 0, and fractions are allowed: 1.5 passes, 0.5 and 0 fail.
 */
const positive = z.number().min(1)
/**
 * `as const` keeps the exact text in the type, so that it doesn't widen to string.
 */
const success = { 200: 'Success' } as const
const knownUser = { ...success, 404: 'User Not Found' } as const
/**
 * Only the successful body is unknown here; a 404 still has its fixed text.
 */
const aboutKnownUser = { 200: untyped, 404: 'User Not Found' } as const

/**
 * The result follows the transfer record's schema and may be null or missing, so an entry without
 * an outcome still parses.
 */
export const transferHistoryEntry = qnvUserTransferHistorySelect.extend({
  result: QNVTransferResult.nullish(),
})

/** Routes for the operators of the service. */
export const adminRouter = c.router(
  {
    grantCoins: {
      summary: 'Grants coins to a user',
      method: 'POST',
      path: '/grant-coins',
      // The notes can't be empty, so a grant always comes with some text.
      body: () => z.object({ userId: z.string(), coins: positive, notes: requiredString }),
      responses: knownUser,
    },
    grantCoinsEnMass: {
      summary: 'Grants coins to multiple users',
      method: 'POST',
      path: '/grant-coins-en-mass',
      /** `userIds` is a single string that contains all ids. */
      body: () => z.object({ userIds: requiredString, coins: positive, notes: requiredString }),
      responses: { 200: 'ok' },
    },
    upsertSeriesProgress: {
      summary: 'Creates or updates a user series progress',
      method: 'POST',
      path: '/upsert-series-progress',
      // The series is named by its slug, and progress starts at episode 1 because `positive`
      // refuses 0.
      body: () =>
        z.object({
          userId: z.string(),
          seriesSlug: z.string(),
          maxEpisodeNumberReached: positive,
          language,
          notes: requiredString,
        }),
      responses: knownUser,
    },
    userDevices: {
      summary: 'Gets all devices for a user',
      method: 'GET',
      path: '/user-devices',
      query: () => userQuery,
      responses: aboutKnownUser,
    },
    seriesBranchMigrationHistory: {
      summary: 'Gets series branch migration history for a user',
      method: 'GET',
      path: '/series-branch-migration-history',
      query: () => userQuery,
      responses: aboutKnownUser,
    },
    pushNotificationReceipts: {
      summary: 'Gets push notification receipts for a user',
      method: 'GET',
      path: '/push-notification-receipts',
      query: () => userQuery,
      responses: aboutKnownUser,
    },
    getCoinsFromOtherAccountsOnDevice: {
      summary: 'Get coins from other accounts',
      method: 'GET',
      path: '/coins-from-other-accounts',
      // Unlike the lookups above, this one declares no 404.
      query: () => userQuery,
      responses: { 200: untyped },
    },
    addUserEmbeddings: {
      summary: 'Add user embeddings',
      method: 'POST',
      path: '/user-embeddings/bulk',
      // `embeddings` must be present but may be null: `{ userId: 'u', embeddings: null }` passes
      // and `{ userId: 'u' }` fails.
      body: () => z.array(recommendationUserStoreInsert.pick(columns('userId', 'embeddings'))),
      responses: success,
    },
    addSeriesEmbeddings: {
      summary: 'Add series embeddings',
      method: 'POST',
      path: '/series-embeddings/bulk',
      // Ids sent as text are accepted, so '12' becomes 12. The type argument still makes typed
      // callers pass a number.
      body: () =>
        z.array(
          recommendationSeriesStoreInsert
            .pick(columns('language', 'embeddings'))
            .extend({ seriesId: z.coerce.number<number>() }),
        ),
      responses: success,
    },
    upsertIterableRecommendationNotifications: {
      summary: 'Upsert iterable recommendation notifications',
      method: 'POST',
      path: '/iterable-recommendation-notifications/bulk',
      // JSON has no dates, so a `Date` arrives as text. Coercion turns ISO text or milliseconds
      // back into a `Date`, while typed callers still pass a `Date`.
      body: () =>
        z.array(
          iterableRecommendationNotificationInsert.pick(columns('userId', 'timesSent')).extend({
            seriesId: z.coerce.number<number>(),
            earliestSentAt: z.coerce.date<Date>(),
            latestSentAt: z.coerce.date<Date>(),
          }),
        ),
      responses: success,
    },
    transferUser: {
      summary: 'Transfer user',
      method: 'POST',
      path: '/transfer',
      body: () => z.object({ sourceUserId: z.string(), targetUserId: z.string() }),
      responses: { 200: () => z.object({ result: QNVTransferResult }) },
    },
    getUserTransferHistory: {
      summary: 'Get user transfer history',
      method: 'GET',
      path: '/transfer',
      // Shares its path with the transfer itself; GET reads the history and POST performs a
      // transfer.
      query: () => userQuery,
      responses: { 200: () => z.array(transferHistoryEntry) },
    },
    changeEmail: {
      summary: 'Change user email',
      method: 'POST',
      path: '/change-email',
      // Only this route declares a 400; the password reset below has none.
      body: () => z.object({ email: z.email() }),
      responses: { 200: 'Success', 400: 'Bad Request', 500: 'Internal Server Error' },
    },
    resetPassword: {
      summary: 'Send password reset email',
      method: 'POST',
      path: '/reset-password',
      body: () => z.object({ email: z.email() }),
      responses: { 200: 'Success', 500: 'Internal Server Error' },
    },
  },
  { pathPrefix: '/admin' },
)
