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

it("makes the viewer's other links invalid, because they may have been sent to a mistyped address", async () => {
  const viewer = await createViewer('corrected')
  const mistyped = await viewer.requestToken('mistyped', start)
  const correct = await viewer.requestToken('correct', later(2))
  const again = await viewer.requestToken('correct', later(4))
  const redeem = (token: string) => redeemEmailToken(database.db, token, later(5))
  expect(await redeem(correct)).toBe('verified')
  expect([await redeem(mistyped), await redeem(correct), await redeem(again)]).toEqual([
    'broken',
    'verified before',
    'verified before',
  ])
  expect(await viewer.readEmail()).toMatch(/^correct/)
})
