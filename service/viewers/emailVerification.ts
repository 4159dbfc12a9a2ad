import { createHash, randomBytes } from 'node:crypto'
import { and, eq, gt, lte, ne, or, sql } from 'drizzle-orm'
import { pgTable, text } from 'drizzle-orm/pg-core'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/contract/constants'
import { timestamptz } from '@/contract/database/base'
import { user } from '@/contract/database/users'
import { coinsPurchase } from '@/contract/database/wallet'
import { grantReward } from '../coins/rewards'
import type { Database } from '../database/connect'

const LIFETIME_MS = 24 * 60 * 60 * 1000
const MIN_INTERVAL_MS = 60 * 1000

/** The verification links that were sent. */
export const emailLink = pgTable('email_link', {
  tokenHash: text('token_hash').primaryKey(),
  userId: text('user_id').notNull(),
  email: text().notNull(),
  expires: timestamptz('expires').notNull(),
})

const hash = (token: string) => createHash('sha256').update(token).digest('hex')

interface Verification {
  userId: string
  email: string
  now: Date
  send: (token: string) => void
}

/** Creates a random token for the link in the e-mail. Returns false if the last one was sent less than a minute ago. */
export const sendEmailToken = (database: Database, { userId, email, now, send }: Verification) =>
  database.transaction(async (db) => {
    const expires = new Date(now.getTime() + LIFETIME_MS)
    const isRecent = gt(emailLink.expires, new Date(expires.getTime() - MIN_INTERVAL_MS))
    // Compare the address as well. Otherwise somebody could send many e-mails to it, each as another viewer.
    const isSameViewerOrAddress = or(
      eq(emailLink.userId, userId),
      eq(sql`lower(${emailLink.email})`, email.toLowerCase()),
    )
    const [recent] = await db.select().from(emailLink).where(and(isRecent, isSameViewerOrAddress)).limit(1)
    if (recent) return false
    const token = randomBytes(32).toString('base64url')
    await db.insert(emailLink).values({ tokenHash: hash(token), userId, email, expires })
    // Send the e-mail within the transaction. If that fails, the token isn't stored and can't block the next attempt.
    send(token)
    return true
  })

export type LinkOutcome = 'verified' | 'verified before' | 'broken'

interface Redemption {
  db: Database
  token: string
  now: Date
  findAccount: (userId: string) => Promise<{ email?: string } | undefined>
}

/**
 * Verifies the address to which the token was sent. This replaces an address that was verified by an older link, because
 * a stranger can open a link that was sent to a mistyped address. The address that the viewer signs in with is never
 * replaced.
 */
export const redeemEmailToken = ({
  db: database,
  token,
  now,
  findAccount,
}: Redemption): Promise<LinkOutcome> =>
  database.transaction(async (db) => {
    const [found] = await db
      .select()
      .from(emailLink)
      .innerJoin(user, eq(user.id, emailLink.userId))
      .where(eq(emailLink.tokenHash, hash(token)))
    if (!found) return 'broken'
    const { userId, email, expires } = found.email_link
    const verifiedEmail = found.user.emailVerifiedAt && found.user.email
    if (verifiedEmail === email) return 'verified before'
    const signInEmail = (await findAccount(userId))?.email?.toLowerCase()
    if (expires <= now || (verifiedEmail && verifiedEmail.toLowerCase() === signInEmail)) return 'broken'

    const isOlder = and(eq(emailLink.userId, userId), lte(emailLink.expires, expires))
    const isReplaceable = ne(sql`lower(${emailLink.email})`, signInEmail ?? '')
    await db.update(emailLink).set({ expires: now }).where(and(isOlder, isReplaceable))
    await db.update(user).set({ email, emailVerifiedAt: now, updatedAt: now }).where(eq(user.id, userId))

    // Each viewer and each address gets the reward only once.
    const transactionId = `email-${hash(email.toLowerCase())}`
    const isPaid = eq(coinsPurchase.storeTransactionId, transactionId)
    const [paid] = await db.select({ id: coinsPurchase.id }).from(coinsPurchase).where(isPaid).limit(1)
    const verification = { name: 'email-verification', coins: VERIFIED_EMAIL_COINS_REWARD, transactionId }
    if (!paid) await grantReward({ db, now, userId }, verification)
    return 'verified'
  })
