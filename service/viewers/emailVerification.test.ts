/** @jest-environment node */
import { eq } from 'drizzle-orm'
import { user } from '@/contract/database/users'
import { openDatabase } from '../database/open'
import { redeemEmailToken, sendEmailToken } from './emailVerification'

jest.setTimeout(600_000)

const start = new Date('2026-12-01T12:00:00Z')
const later = (minutes: number) => new Date(start.getTime() + minutes * 60_000)

let database: Awaited<ReturnType<typeof openDatabase>>
beforeAll(async () => {
  database = await openDatabase()
})
afterAll(() => database.close())

async function createViewer(userId: string) {
  const { db } = database
  await db.insert(user).values({ id: userId })
  return {
    requestToken: async (name: string, now: Date) => {
      const tokens: string[] = []
      const email = `${name}-${userId}@example.com`
      await sendEmailToken(db, { userId, email, now, send: (token) => tokens.push(token) })
      return tokens[0] ?? ''
    },
    readEmail: async () => (await db.select().from(user).where(eq(user.id, userId)))[0]?.email,
  }
}

it('rejects links to a mistyped address after the correct one was verified', async () => {
  const viewer = await createViewer('corrected')
  const mistyped = await viewer.requestToken('mistyped', start)
  const correct = await viewer.requestToken('correct', later(2))
  const redeem = (token: string, minutes: number) => redeemEmailToken(database.db, token, later(minutes))
  expect(await redeem(correct, 3)).toBe('verified')
  // A link can still be created after the verification, if the app requested it at the same time.
  const late = await viewer.requestToken('late', later(4))
  expect([await redeem(mistyped, 5), await redeem(late, 5), await redeem(correct, 5)]).toEqual([
    'broken',
    'broken',
    'verified before',
  ])
  expect(await viewer.readEmail()).toBe('correct-corrected@example.com')
})

it('verifies one address if two links are opened simultaneously', async () => {
  const viewer = await createViewer('hasty')
  const tokens = [await viewer.requestToken('first', start), await viewer.requestToken('second', later(2))]
  const outcomes = await Promise.all(tokens.map((token) => redeemEmailToken(database.db, token, later(3))))
  expect(outcomes).toEqual(['verified', 'broken'])
  expect(await viewer.readEmail()).toBe('first-hasty@example.com')
})
