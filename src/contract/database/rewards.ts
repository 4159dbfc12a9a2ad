/*
 * Defines rewards, their texts per language and the claims of users. A claim stores a name and its
 * own amounts instead of a reference to the reward, so later changes to a reward, or its deletion,
 * leave past claims as they were.
 */
import { bigserial, boolean, index, integer, json, jsonb, serial, text, unique } from 'drizzle-orm/pg-core'
import { DEFAULT_BONUS_EXPIRATION_TIME } from '../constants'
import { morvelatv, seriesLanguage, timestamptz } from './base'

const claimedRewardStatus = morvelatv.enum('claimed_reward_status', ['finalized', 'pending'])

/**
 * Serves as both the column's default and the source of its type. A key added here changes the
 * type at once, but rows already stored keep their old JSON without that key.
 */
const emptyContent = {
  after_claim_title: '',
  after_claim_body: '',
  after_claim_graphic_url: '',
  after_claim_cta: '',
  unavailable_claim_title: '',
  unavailable_claim_body: '',
  unavailable_claim_graphic_url: '',
  unavailable_claim_cta: '',
}

/**
 * The lifetime of the bonus is in ms in a 32-bit column, whose maximum of 2,147,483,647 is about
 * 24.8 days. The default of 604,800,000 fits, but 30 days (2,592,000,000) would be rejected as out
 * of range.
 */
export const reward = morvelatv.table('reward', {
  id: serial().primaryKey(),
  humanReadableKey: text('human_readable_key').notNull().unique(),
  coins: integer().default(0).notNull(),
  bonus: integer().default(0).notNull(),
  bonusExpires: integer('bonus_expires').default(DEFAULT_BONUS_EXPIRATION_TIME).notNull(),
  autoClaim: boolean('auto_claim').default(false).notNull(),
  chance: integer().default(0).notNull(),
  icon: text(),
  expires: timestamptz('expires'),
  onlyForNonCoinPurchasers: boolean('only_for_non_purchasers').default(false).notNull(),
  onlyForAfterDayNUsers: integer('only_for_after_day_n_users'),
  onlyForBeforeDayNUsers: integer('only_for_before_day_n_users'),
  createdAt: timestamptz('created_at').defaultNow().notNull(),
  updatedAt: timestamptz('updated_at').defaultNow().notNull(),
})

/**
 * Localizations start inactive. No constraint limits a reward to one row per language, so a query
 * by both can return several.
 */
export const rewardLocalization = morvelatv.table('reward_localization', {
  id: serial().primaryKey(),
  rewardId: integer('reward_id')
    .notNull()
    .references(() => reward.id, { onDelete: 'cascade' }),
  language: seriesLanguage().notNull(),
  isActive: boolean('is_active').default(false).notNull(),
  baseLink: text('base_link'),
  linkParameters: json('link_parameters'),
  linkParametersDelimiter: text('link_parameters_delimiter').default('?'),
  headline: text(),
  actionName: text('action_name'),
  disabledActionName: text('disabled_action_name'),
  content: jsonb().$type<typeof emptyContent>().default(emptyContent).notNull(),
})

/**
 * The unique pair lets a user claim a given name only once, even when two requests arrive
 * together: the second insert fails. A row is 'finalized' unless the insert asks for 'pending'.
 */
export const claimedReward = morvelatv.table(
  'claimed_reward',
  {
    id: bigserial({ mode: 'number' }).primaryKey(),
    userId: text('user_id').notNull(),
    name: text().notNull(),
    coins: integer().default(0).notNull(),
    bonus: integer().default(0).notNull(),
    status: claimedRewardStatus().default('finalized').notNull(),
    claimedAt: timestamptz('claimed_at').defaultNow().notNull(),
  },
  (t) => [index('claimed_reward_user_id_idx').on(t.userId), unique().on(t.userId, t.name)],
)
