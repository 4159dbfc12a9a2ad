import { createHash, randomBytes } from 'node:crypto'
import { and, eq, gt, isNotNull, or, sql } from 'drizzle-orm'
import { pgTable, text } from 'drizzle-orm/pg-core'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/contract/constants'
import { timestamptz } from '@/contract/database/base'
import { user } from '@/contract/database/users'
import { coinsPurchase } from '@/contract/database/wallet'
import { grantReward } from './coins/rewards'
import type { Database } from './database/connect'

const lifeInMs = 24 * 60 * 60 * 1000
const pauseInMs = 60 * 1000

/** The service's own, beside the tables that it shares: links that wait for their click. */
export const emailLink = pgTable('email_link', {
  tokenHash: text('token_hash').primaryKey(),
  userId: text('user_id').notNull(),
  email: text().notNull(),
  expires: timestamptz('expires').notNull(),
})

const hash = (token: string) => createHash('sha256').update(token).digest('hex')

interface Proof {
  userId: string
  email: string
  now: Date
  send: (token: string) => void
}

/**
 * Sends the token that proves the address: random, and only its hash is kept. There is none within a minute of
 * the last one for the same viewer or address: anybody may name any address, and each token is a mail to it.
 */
export const sendEmailToken = (database: Database, { userId, email, now, send }: Proof) =>
  database.transaction(async (db) => {
    const expires = new Date(now.getTime() + lifeInMs)
    const isRecent = gt(emailLink.expires, new Date(expires.getTime() - pauseInMs))
    const isAlike = or(eq(emailLink.userId, userId), eq(sql`lower(${emailLink.email})`, email.toLowerCase()))
    const [recent] = await db.select().from(emailLink).where(and(isRecent, isAlike)).limit(1)
    if (recent) return false
    const token = randomBytes(32).toString('base64url')
    await db.insert(emailLink).values({ tokenHash: hash(token), userId, email, expires })
    // Within the transaction: a mail that can't be sent leaves no token that would hold up the next one.
    send(token)
    return true
  })

export type LinkOutcome = 'verified' | 'verified before' | 'broken'

/** Uses the token up. The coins come once per viewer and address. */
export const redeemEmailToken = (database: Database, token: string, now: Date): Promise<LinkOutcome> =>
  database.transaction(async (db) => {
    const isThis = eq(emailLink.tokenHash, hash(token))
    // It stays, to tell a second click from a broken link.
    const [link] = await db
      .update(emailLink)
      .set({ expires: now })
      .where(and(isThis, gt(emailLink.expires, now)))
      .returning()
    if (!link) {
      const isProven = and(
        eq(user.id, emailLink.userId),
        eq(user.email, emailLink.email),
        isNotNull(user.emailVerifiedAt),
      )
      const [earlier] = await db
        .select({ id: user.id })
        .from(emailLink)
        .innerJoin(user, isProven)
        .where(isThis)
      return earlier ? 'verified before' : 'broken'
    }
    const { userId, email } = link
    await db.update(user).set({ email, emailVerifiedAt: now, updatedAt: now }).where(eq(user.id, userId))

    const transactionId = `email-${hash(email.toLowerCase())}`
    const isPaid = eq(coinsPurchase.storeTransactionId, transactionId)
    const [paid] = await db.select({ id: coinsPurchase.id }).from(coinsPurchase).where(isPaid).limit(1)
    const verification = { name: 'email-verification', coins: VERIFIED_EMAIL_COINS_REWARD, transactionId }
    if (!paid) await grantReward({ db, now, userId }, verification)
    return 'verified'
  })
