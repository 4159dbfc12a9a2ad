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

async function createViewer(userId: string, signInName = 'none') {
  const { db } = database
  await db.insert(user).values({ id: userId })
  const toAddress = (name: string) => `${name}-${userId}@example.com`
  return {
    requestToken: async (name: string, now: Date) => {
      const tokens: string[] = []
      await sendEmailToken(db, {
        userId,
        email: toAddress(name),
        now,
        send: (token) => tokens.push(token),
      })
      return tokens[0] ?? ''
    },
    redeem: (token: string, now: Date) =>
      redeemEmailToken({
        db,
        token,
        now,
        findAccount: async () => (signInName === 'none' ? {} : { email: toAddress(signInName) }),
      }),
    readEmail: async () => (await db.select().from(user).where(eq(user.id, userId)))[0]?.email,
  }
}

// Strangers can open links that were sent to a mistyped address.
it.each([
  {
    signInName: 'none',
    sent: ['mistyped', 'right'],
    opened: ['mistyped', 'right'],
    outcomes: ['verified', 'verified'],
  },
  {
    signInName: 'none',
    sent: ['mistyped', 'right'],
    opened: ['right', 'mistyped'],
    outcomes: ['verified', 'broken'],
  },
  {
    signInName: 'right',
    sent: ['right', 'mistyped'],
    opened: ['right', 'mistyped', 'right'],
    outcomes: ['verified', 'broken', 'verified before'],
  },
  {
    signInName: 'right',
    sent: ['right', 'mistyped'],
    opened: ['mistyped', 'right'],
    outcomes: ['verified', 'verified'],
  },
])(
  'ends with the right address if links are sent to $sent and opened as $opened (sign-in address: $signInName)',
  async ({ signInName, sent, opened, outcomes }) => {
    const viewer = await createViewer([signInName, ...sent, ...opened].join('-'), signInName)
    const tokens = new Map<string, string>()
    for (const [index, name] of sent.entries())
      tokens.set(name, await viewer.requestToken(name, later(2 * index)))
    const results: string[] = []
    for (const name of opened) results.push(await viewer.redeem(tokens.get(name) ?? '', later(5)))
    expect(results).toEqual(outcomes)
    expect(await viewer.readEmail()).toMatch(/^right/)
  },
)

it('recognises a second link to a verified address, and rejects expired and unknown ones', async () => {
  const viewer = await createViewer('repeated')
  const first = await viewer.requestToken('right', start)
  const second = await viewer.requestToken('right', later(2))
  expect(await viewer.redeem(first, later(24 * 60 + 1))).toBe('broken')
  expect(await viewer.redeem(second, later(3))).toBe('verified')
  expect(await viewer.redeem(first, later(4))).toBe('verified before')
  expect(await viewer.redeem('unknown', later(4))).toBe('broken')
})
