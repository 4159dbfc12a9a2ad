/** @jest-environment node */
import type { Database } from '../database/connect'
import { openDatabase } from '../database/open'
import { listBonusGrants } from './histories'
import { addBonus, addCoins, readWallet, spend } from './wallet'

jest.setTimeout(600_000)

const day = 24 * 60 * 60 * 1000
const now = new Date('2026-12-01T12:00:00Z')
let db: Database
let close: () => Promise<void>

beforeAll(async () => {
  ;({ db, close } = await openDatabase())
})
afterAll(() => close())

const prices: [string, number, { isPaid: boolean; coins: number; left: Record<string, number> }][] = [
  ['with the bonus that expires first', 15, { isPaid: true, coins: 30, left: { late: 10, soon: 5 } }],
  ['with the next bonus after that', 25, { isPaid: true, coins: 30, left: { late: 5, soon: 0 } }],
  ['with coins after all bonus', 45, { isPaid: true, coins: 15, left: { late: 0, soon: 0 } }],
  ['with the whole balance', 60, { isPaid: true, coins: 0, left: { late: 0, soon: 0 } }],
  ['not at all if the balance is too small', 61, { isPaid: false, coins: 30, left: { late: 10, soon: 20 } }],
]
it.each(prices)('pays %s', async (userId, price, { isPaid, coins, left }) => {
  const owner = { db, now, userId }
  await addCoins(owner, 10)
  await addCoins(owner, 20)
  await addBonus(owner, { bonus: 10, lastsMs: 9 * day, source: 'late' })
  await addBonus(owner, { bonus: 20, lastsMs: 2 * day, source: 'soon' })
  await addBonus(
    { ...owner, now: new Date(now.getTime() - 8 * day) },
    { bonus: 99, lastsMs: 7 * day, source: '' },
  )

  expect(await spend(owner, price)).toBe(isPaid)
  expect(await readWallet(owner)).toEqual({ coinsBalance: coins, bonus: (left.late ?? 0) + (left.soon ?? 0) })
  const grants = await listBonusGrants(db, userId)
  expect(grants.map(({ initialBonus, redeemedBonus }) => initialBonus - redeemedBonus)).toEqual([
    left.soon,
    left.late,
    99,
  ])
})
