import { createHash, randomBytes } from 'node:crypto'
import { and, eq, gt, or, sql } from 'drizzle-orm'
import { pgTable, text } from 'drizzle-orm/pg-core'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/contract/constants'
import { time } from '@/contract/database/base'
import { user } from '@/contract/database/users'
import { coinsPurchase } from '@/contract/database/wallet'
import { grantReward } from './coins/rewards'
import type { Database } from './database/open'

const lifeInMs = 24 * 60 * 60 * 1000
const pauseInMs = 60 * 1000

/** The service's own, beside the tables that it shares: links that wait for their click. */
export const emailLink = pgTable('email_link', {
  tokenHash: text('token_hash').primaryKey(),
  userId: text('user_id').notNull(),
  email: text().notNull(),
  expires: time('expires').notNull(),
})

export const createEmailLinkTable = (db: Database) =>
  db.execute(sql`create table if not exists ${emailLink} (
    token_hash text primary key, user_id text not null, email text not null, expires timestamptz not null)`)

const hash = (token: string) => createHash('sha256').update(token).digest('hex')

/**
 * Gives the token that proves the address: random, and only its hash is kept. There is none within a minute of
 * the last one for the same viewer or address: anybody may name any address, and each token is a mail to it.
 */
export const createEmailToken = (
  database: Database,
  { userId, email, now }: { userId: string; email: string; now: Date },
) =>
  database.transaction(async (db) => {
    const expires = new Date(now.getTime() + lifeInMs)
    const isRecent = gt(emailLink.expires, new Date(expires.getTime() - pauseInMs))
    const isAlike = or(eq(emailLink.userId, userId), eq(sql`lower(${emailLink.email})`, email.toLowerCase()))
    const [recent] = await db.select().from(emailLink).where(and(isRecent, isAlike)).limit(1)
    if (recent) return undefined
    const token = randomBytes(32).toString('base64url')
    await db.insert(emailLink).values({ tokenHash: hash(token), userId, email, expires })
    return token
  })

/** Uses the token up; false when it is unknown, used or too old. The coins come once per viewer and address. */
export const redeemEmailToken = (database: Database, token: string, now: Date) =>
  database.transaction(async (db) => {
    const isValid = and(eq(emailLink.tokenHash, hash(token)), gt(emailLink.expires, now))
    const [link] = await db.delete(emailLink).where(isValid).returning()
    if (!link) return false
    const { userId, email } = link
    await db.update(user).set({ email, emailVerifiedAt: now, updatedAt: now }).where(eq(user.id, userId))

    const transactionId = `email-${hash(email.toLowerCase())}`
    const isPaid = eq(coinsPurchase.storeTransactionId, transactionId)
    const [paid] = await db.select({ id: coinsPurchase.id }).from(coinsPurchase).where(isPaid).limit(1)
    const verification = { name: 'email-verification', coins: VERIFIED_EMAIL_COINS_REWARD, transactionId }
    if (!paid) await grantReward({ db, now, userId }, verification)
    return true
  })
