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

it.each([
  { title: 'after the correct one was verified', order: ['correct', 'mistyped'], outcome: 'broken' },
  // The owner of the mistyped address was faster. The viewer can still correct it.
  { title: 'before the correct one is verified', order: ['mistyped', 'correct'], outcome: 'verified' },
])('keeps the address entered last if the link to a mistyped one is opened $title', async (given) => {
  const viewer = await createViewer(given.order.join('-'))
  const tokens = new Map([
    ['mistyped', await viewer.requestToken('mistyped', start)],
    ['correct', await viewer.requestToken('correct', later(2))],
  ])
  const redeem = (name = '') => redeemEmailToken(database.db, tokens.get(name) ?? '', later(3))
  expect(await redeem(given.order[0])).toBe('verified')
  expect(await redeem(given.order[1])).toBe(given.outcome)
  expect(await redeem('correct')).toBe('verified before')
  expect(await viewer.readEmail()).toMatch(/^correct/)
})
