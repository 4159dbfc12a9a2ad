/** @jest-environment node */
import { episodeUnlock } from '@/contract/database/wallet'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { openForTests, type TestDatabase } from '../database/openForTests'
import { findProgress } from '../series/progress'
import { saveAutoUnlock } from './autoUnlock'
import { listUnlockedEpisodes } from './histories'
import { createTestViewer } from './testViewer'
import { addBonus, addCoins, readWallet } from './wallet'

jest.setTimeout(600_000)

const minute = 60_000
const start = new Date('2026-12-01T12:00:00Z')
const later = (minutes: number) => new Date(start.getTime() + minutes * minute)
let test: TestDatabase

beforeAll(async () => {
  test = await openForTests()
})
afterAll(() => test.close())

/** Creates a viewer who watches a series. By default, the fifth and all later episodes cost 50 coins. */
function createViewer(userId: string, slug = 'collateral_heart_qnv') {
  const viewer = createTestViewer(test, userId, slug)
  return {
    series: viewer.series,
    idOf: (number: number) => viewer.findEpisode(number).episodeId,
    give: async (coins: number, bonus = 0) => {
      const owner = { db: test.db, now: start, userId }
      await addCoins(owner, coins)
      if (bonus) await addBonus(owner, { bonus, lastsMs: 60 * minute, source: 'test' })
    },
    wallet: () => readWallet({ db: test.db, now: start, userId }),
    unlock: (number: number, body: Partial<UnlockEpisodeBody> = {}, now = start) =>
      viewer.unlock(number, { now, timer: { numberOfEpisodesToUnlockAfterWaitTime: 2 }, body }),
    startCountdown: (now = start, developer?: { isDeveloper: boolean }) =>
      viewer.startCountdown(5, {
        now,
        timer: { waitTimeInMinutes: 180 },
        ...developer,
        body: { clientExpectedEndTime: later(1), isDevOverride: developer !== undefined },
      }),
  }
}
const afterCountdown = { isCountdownUnlocked: true }
const listNextEpisodes = (response: { body: object }) =>
  'nextEpisodes' in response.body
    ? (response.body.nextEpisodes as { number: number; protectedStreamUrl: string }[]).map(
        ({ number, protectedStreamUrl }) => (protectedStreamUrl ? number : `${number} locked`),
      )
    : undefined

it('unlocks the next episode for coins and bonus, and charges a repeated request only once', async () => {
  const viewer = createViewer('payer')
  await viewer.give(30, 20)
  const first = await viewer.unlock(5)
  expect(first).toMatchObject({
    status: 200,
    body: { branchData: { name: 'original' }, protectedStreamUrl: expect.stringMatching(/episode-05/) },
  })
  expect(listNextEpisodes(first)).toEqual(['6 locked'])
  expect(await viewer.unlock(5, {}, later(1))).toEqual(first)
  expect(await viewer.wallet()).toEqual({ coinsBalance: 0, bonus: 0 })
  expect(await findProgress(test.db, 'payer', viewer.series.id)).toMatchObject({
    currentEpisodeId: viewer.idOf(5),
    isAutoUnlock: true,
  })
})

it('charges 200 simultaneous requests only once', async () => {
  const viewer = createViewer('hurried')
  await viewer.give(500)
  const responses = await Promise.all(Array.from({ length: 200 }, () => viewer.unlock(5)))
  expect(new Set(responses.map((response) => JSON.stringify(response))).size).toBe(1)
  expect(await viewer.wallet()).toEqual({ coinsBalance: 450, bonus: 0 })
})

it('also returns the following unlocked episodes, up to the next locked one', async () => {
  const viewer = createViewer('helped')
  await viewer.give(500)
  const unlocked = {
    userId: 'helped',
    cost: 0,
    autoUnlocked: false,
    unlockType: 'customer-support-team' as const,
  }
  await test.db
    .insert(episodeUnlock)
    .values([6, 7].map((number) => ({ ...unlocked, episodeId: viewer.idOf(number) })))
  expect(listNextEpisodes(await viewer.unlock(5))).toEqual([6, 7, '8 locked'])
  expect(listNextEpisodes(await viewer.unlock(8))).toEqual(['9 locked'])
  expect(listNextEpisodes(await viewer.unlock(9))).toEqual(['10 locked'])
  expect(listNextEpisodes(await viewer.unlock(10))).toEqual([])
})

const rejections: [string, number, Partial<UnlockEpisodeBody>, object][] = [
  ['an outdated price', 5, { cost: 40 }, { status: 412, body: { updatedCost: 50 } }],
  ['a price above the balance', 5, {}, { status: 403, body: { reason: 'The balance is too small.' } }],
  [
    'an episode after a locked one',
    6,
    {},
    { status: 402, body: { reason: 'An earlier episode is still locked.' } },
  ],
  [
    'a countdown that was never started',
    5,
    afterCountdown,
    { status: 403, body: { reason: 'The viewer has no expired countdown.' } },
  ],
]
it.each(rejections)('rejects %s, and charges nothing', async (name, number, fields, response) => {
  const viewer = createViewer(`rejected for ${name}`)
  await viewer.give(30, 19)
  expect(await viewer.unlock(number, fields)).toEqual(response)
  expect(await viewer.wallet()).toEqual({ coinsBalance: 30, bonus: 19 })
})

it('rejects automatic unlocking after the viewer has turned it off', async () => {
  const viewer = createViewer('decided')
  const automatically = { autoUnlocked: true }
  await viewer.give(500)
  expect(await viewer.unlock(5, automatically)).toMatchObject({ status: 200 })
  const choice = { userId: 'decided', seriesId: viewer.series.id, isAutoUnlock: false }
  await saveAutoUnlock(test.db, choice)
  expect(await viewer.unlock(6, automatically)).toMatchObject({
    status: 403,
    body: { isAutoUnlockOff: true },
  })
  // Repeating the request for an unlocked episode succeeds, even though automatic unlocking is off.
  expect(await viewer.unlock(5, automatically)).toMatchObject({ status: 200 })
  expect(await findProgress(test.db, 'decided', viewer.series.id)).toMatchObject({ isAutoUnlock: false })
  expect(await viewer.unlock(6)).toMatchObject({ status: 200 })
  expect(await viewer.wallet()).toEqual({ coinsBalance: 400, bonus: 0 })
})

it("rejects an episode that isn't in the viewer's branch", async () => {
  const viewer = createViewer('elsewhere', 'seven_days_before_you_qnv')
  await viewer.give(500)
  const other = viewer.series.branches[1]
  await viewer.unlock(5, { cost: 40, branchId: other?.id })
  await viewer.unlock(6, { cost: 40 })
  expect(await viewer.unlock(7, { cost: 40 })).toMatchObject({ status: 402 })
  expect(await viewer.wallet()).toEqual({ coinsBalance: 420, bonus: 0 })
})

it('unlocks the next episodes after a countdown, once', async () => {
  const viewer = createViewer('patient')
  const started = await viewer.startCountdown()
  expect(started).toEqual({ isNew: true, expiresAt: later(180) })
  expect(await viewer.startCountdown(later(5))).toEqual({ isNew: false, expiresAt: later(180) })

  expect(await viewer.unlock(5, afterCountdown, later(179))).toMatchObject({ status: 403 })
  const ahead = { ...afterCountdown, deviceUnixTime: later(181).getTime() }
  expect(await viewer.unlock(5, ahead, later(60))).toEqual({ status: 403, body: { invalidDeviceTime: true } })

  // An expired countdown stays valid until the viewer has unlocked episodes with it, so that viewers don't wait twice.
  expect(await viewer.startCountdown(later(200))).toEqual({ isNew: false, expiresAt: later(180) })
  // The countdown ends in one minute. On the device it has already ended, because its clock is 2 minutes ahead. The
  // service accepts that.
  const first = await viewer.unlock(5, ahead, later(179))
  expect(listNextEpisodes(first)).toEqual([6, '7 locked'])
  expect(await viewer.unlock(5, afterCountdown, later(182))).toEqual(first)
  expect(await viewer.unlock(7, afterCountdown, later(182))).toMatchObject({ status: 403 })
  expect(await viewer.startCountdown(later(182))).toEqual({ isNew: true, expiresAt: later(362) })

  const { catalogue, db } = test
  const history = await listUnlockedEpisodes(db, { userId: 'patient', language: 'de', catalogue })
  const free = {
    cost: 0,
    unlockType: 'countdown-elapsed',
    language: 'en',
    timestamp: later(179).toISOString(),
  }
  expect(history).toMatchObject([6, 5].map((episodeNumber) => ({ ...free, episodeNumber })))
  expect(history[0]?.seriesTitle).toBe(viewer.series.texts.de?.title)
})

it.each<[string, Partial<UnlockEpisodeBody>]>([
  ['a press', {}],
  ['auto-unlock', { autoUnlocked: true }],
  ['a press with an outdated price', { cost: 40 }],
  ['a press on a device with a wrong clock', { deviceUnixTime: 0 }],
])('charges nothing for %s after a countdown', async (name, fields) => {
  const viewer = createViewer(`waited before ${name}`)
  await viewer.give(50)
  await viewer.startCountdown()
  expect(listNextEpisodes(await viewer.unlock(5, fields, later(181)))).toEqual([6, '7 locked'])
  expect(await viewer.wallet()).toEqual({ coinsBalance: 50, bonus: 0 })
  // The countdown has been used, so the next episode costs coins again.
  expect(await viewer.unlock(7, {}, later(182))).toMatchObject({ status: 200 })
  expect(await viewer.wallet()).toEqual({ coinsBalance: 0, bonus: 0 })
})

it('ignores the requested end of a countdown unless a developer sends it', async () => {
  const viewer = createViewer('tester')
  expect(await viewer.startCountdown(start, { isDeveloper: false })).toEqual({
    isNew: true,
    expiresAt: later(180),
  })
  expect(await viewer.startCountdown(start, { isDeveloper: true })).toEqual({
    isNew: true,
    expiresAt: later(1),
  })
})
