/*
 * Records how users obtain and spend coins: purchases, episode unlocks, bonuses with an expiry
 * date, and a balance per user. Nothing in these definitions derives the balance from the other
 * tables, so code that adds a purchase or an unlock has to change the balance as well, in the same
 * transaction if the two must not drift apart. A bonus can belong to a purchase and is then
 * deleted with it.
 */
import { bigserial, boolean, index, integer, json, numeric, serial, text, unique } from 'drizzle-orm/pg-core'
import { morvelatv, timestamptz } from './base'

/**
 * `as const` keeps the literal values, so the column type is a union of them instead of `string`.
 * A new value also needs a migration of the Postgres enum.
 */
export const SeriesUnlockTypeLiteral = [
  'coins',
  'customer-support-team',
  'countdown-elapsed',
  'unknown',
] as const
export const unlockType = morvelatv.enum('unlock_type', SeriesUnlockTypeLiteral)

export const trackingSource = morvelatv.enum('tracking_source', ['unknown', 'app', 'webhook'])

export const trackingStatus = morvelatv.enum('tracking_status', [
  'unknown',
  'missing_info',
  'success',
  'failed',
  'in_progress',
])

/**
 * The unlock type is part of the unique key. A second unlock of the same episode with "coins"
 * conflicts, but a row with "countdown-elapsed" can exist beside it, so a lookup by user and
 * episode can return several rows.
 */
export const episodeUnlock = morvelatv.table(
  'episode_unlock',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    episodeLocalizationId: integer('episode_localization_id'),
    episodeId: integer('episode_id').notNull(),
    branchId: integer('branch_id'),
    branchName: text('branch_name'),
    cost: integer().notNull(),
    autoUnlocked: boolean('auto_unlocked').notNull(),
    appVersion: text('app_version'),
    timestamp: timestamptz('timestamp').defaultNow().notNull(),
    notes: text(),
    unlockType: unlockType('unlock_type').default('coins').notNull(),
  },
  (t) => [
    unique().on(t.userId, t.episodeId, t.unlockType),
    index('episode_unlock_user_id_idx').on(t.userId),
    index('episode_unlock_episode_id_idx').on(t.episodeId),
    index('episode_unlock_branch_id_idx').on(t.branchId),
    index('timestamp_idx').on(t.timestamp),
    index('unlock_type_idx').on(t.unlockType),
  ],
)

/**
 * A user without a row and a user with 0 coins give different query results, so readers have to
 * handle both.
 */
export const coinsBalance = morvelatv.table('coins_balance', {
  userId: text('user_id').primaryKey(),
  coins: integer().default(0).notNull(),
  updatedAt: timestamptz('updated_at').defaultNow().notNull(),
})

/**
 * If the same store transaction is reported twice for a user, the second insert conflicts, so it
 * can't be recorded twice. Drizzle returns `numeric` as a string, for example "4.99", so convert
 * `price` before calculating with it. `createdAt` is stored in the column `timestamp`, which is
 * the name to use in raw SQL.
 */
export const coinsPurchase = morvelatv.table(
  'coins_purchase',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    storeTransactionId: text('store_transaction_id').notNull(),
    coins: integer().notNull(),
    currency: text(),
    price: numeric(),
    priceString: text('price_string').notNull(),
    store: text().notNull(),
    productId: text('product_id'),
    notes: text(),
    isSandbox: boolean('is_sandbox'),
    trackingStatus: trackingStatus('tracking_status').default('unknown').notNull(),
    trackingSource: trackingSource('tracking_source').default('unknown').notNull(),
    purchaseDate: timestamptz('purchase_date').notNull(),
    createdAt: timestamptz('timestamp').defaultNow().notNull(),
    metadata: json(),
  },
  (t) => [
    unique().on(t.userId, t.storeTransactionId),
    index('coins_purchase_user_id_idx').on(t.userId),
    index('store_transaction_id_idx').on(t.storeTransactionId),
    index('tracking_status_idx').on(t.trackingStatus),
    index('tracking_source_idx').on(t.trackingSource),
    index('purchase_date_idx').on(t.purchaseDate),
    index('coins_purchase_created_at_idx').on(t.createdAt),
  ],
)

/**
 * The remaining bonus isn't stored: with an initial bonus of 50 and 20 redeemed, 30 are left.
 * `coinsPurchaseId` is nullable, so a bonus can exist without a purchase.
 */
export const bonusPocket = morvelatv.table(
  'bonus_pocket',
  {
    id: serial().primaryKey(),
    userId: text('user_id').notNull(),
    initialBonus: integer('initial_bonus').notNull(),
    source: text().notNull(),
    coinsPurchaseId: integer('coins_purchase_id').references(() => coinsPurchase.id, { onDelete: 'cascade' }),
    redeemedBonus: integer('redeemed_bonus').default(0).notNull(),
    expires: timestamptz('expires').notNull(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
    updatedAt: timestamptz('updated_at').defaultNow().notNull(),
  },
  (t) => [
    index('bonus_pocket_user_id_idx').on(t.userId),
    index('expires_idx').on(t.expires),
    unique().on(t.id, t.coinsPurchaseId),
  ],
)
