/** @jest-environment node */
import { episodeUnlock } from '@/contract/database/wallet'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { openForTests, type TestDatabase } from '../database/openForTests'
import { findProgress } from '../viewing'
import { saveAutoUnlock } from './autoUnlock'
import { startCountdown } from './countdown'
import { listUnlockedEpisodes } from './histories'
import { unlockEpisode } from './unlock'
import { addBonus, addCoins, readWallet } from './wallet'

const minute = 60_000
const start = new Date('2026-12-01T12:00:00Z')
const later = (minutes: number) => new Date(start.getTime() + minutes * minute)
let test: TestDatabase

beforeAll(async () => {
  test = await openForTests()
}, 60_000)
afterAll(() => test.close())

/** A viewer of a series whose episodes cost 50 from the fifth on. */
function viewerOf(userId: string, slug = 'collateral_heart_qnv') {
  const series = test.findSeries(slug)
  const branch = series.branches[0]
  const idOf = (number: number) => branch?.episodes.find((episode) => episode.number === number)?.id ?? 0
  const viewing = { db: test.db, userId, language: 'en' as const, series }
  return {
    series,
    idOf,
    give: async (coins: number, bonus = 0) => {
      const owner = { db: test.db, now: start, userId }
      await addCoins(owner, coins)
      if (bonus) await addBonus(owner, { bonus, lastsMs: 60 * minute, source: 'test' })
    },
    wallet: () => readWallet({ db: test.db, now: start, userId }),
    unlock: (number: number, fields: Partial<UnlockEpisodeBody> = {}, now = start) =>
      unlockEpisode({
        ...viewing,
        now,
        episodeId: idOf(number),
        timer: { numberOfEpisodesToUnlockAfterWaitTime: 2 },
        body: {
          branchId: branch?.id ?? 0,
          branchName: 'original',
          episodeNumber: number,
          cost: 50,
          autoUnlocked: false,
          autoUnlockNextEpisode: true,
          deviceUnixTime: now.getTime(),
          ...fields,
        },
      }),
    startCountdown: (now = start, developer?: { isDeveloper: boolean }) =>
      startCountdown({
        ...viewing,
        now,
        timer: { waitTimeInMinutes: 180 },
        isDeveloper: developer?.isDeveloper ?? false,
        body: {
          clientExpectedEndTime: later(1),
          seriesSlug: slug,
          episodeId: idOf(5),
          episodeNumber: 5,
          branchId: branch?.id ?? 0,
          branchName: 'original',
          overrideTestWaitTimerMetadataVariant: null,
          userTimezoneOffset: 0,
          isDevOverride: developer !== undefined,
        },
      }),
  }
}
const freeing = { isCountdownUnlocked: true }
const numbersOf = (answer: { body: object }) =>
  'nextEpisodes' in answer.body
    ? (answer.body.nextEpisodes as { number: number; protectedStreamUrl: string }[]).map(
        ({ number, protectedStreamUrl }) => (protectedStreamUrl ? number : `${number} locked`),
      )
    : undefined

it('opens the next episode for coins and bonus, and answers a repeated call alike without taking more', async () => {
  const viewer = viewerOf('payer')
  await viewer.give(30, 20)
  const first = await viewer.unlock(5)
  expect(first).toMatchObject({
    status: 200,
    body: { branchData: { name: 'original' }, protectedStreamUrl: expect.stringMatching(/episode-05/) },
  })
  expect(numbersOf(first)).toEqual(['6 locked'])
  expect(await viewer.unlock(5, {}, later(1))).toEqual(first)
  expect(await viewer.wallet()).toEqual({ coinsBalance: 0, bonus: 0 })
  expect(await findProgress(test.db, 'payer', viewer.series.id)).toMatchObject({
    currentEpisodeId: viewer.idOf(5),
    isAutoUnlock: true,
  })
})

it('takes the price once for 200 calls at the same time', async () => {
  const viewer = viewerOf('hurried')
  await viewer.give(500)
  const answers = await Promise.all(Array.from({ length: 200 }, () => viewer.unlock(5)))
  expect(new Set(answers.map((answer) => JSON.stringify(answer))).size).toBe(1)
  expect(await viewer.wallet()).toEqual({ coinsBalance: 450, bonus: 0 })
})

it('goes on over episodes that are open already, up to the next locked one or the end', async () => {
  const viewer = viewerOf('helped')
  await viewer.give(500)
  const opened = {
    userId: 'helped',
    cost: 0,
    autoUnlocked: false,
    unlockType: 'customer-support-team' as const,
  }
  await test.db
    .insert(episodeUnlock)
    .values([6, 7].map((number) => ({ ...opened, episodeId: viewer.idOf(number) })))
  expect(numbersOf(await viewer.unlock(5))).toEqual([6, 7, '8 locked'])
  expect(numbersOf(await viewer.unlock(8))).toEqual(['9 locked'])
  expect(numbersOf(await viewer.unlock(9))).toEqual(['10 locked'])
  expect(numbersOf(await viewer.unlock(10))).toEqual([])
})

const refusals: [string, number, Partial<UnlockEpisodeBody>, object][] = [
  ['another price', 5, { cost: 40 }, { status: 412, body: { updatedCost: 50 } }],
  ['too small a balance', 5, {}, { status: 403, body: { reason: 'The balance is too small.' } }],
  [
    'a locked episode before it',
    6,
    {},
    { status: 402, body: { reason: 'An earlier episode is still locked.' } },
  ],
  [
    'a countdown that was never started',
    5,
    freeing,
    { status: 403, body: { reason: 'No countdown was started for this series.' } },
  ],
]
it.each(refusals)('refuses because of %s and takes nothing', async (_reason, number, fields, answer) => {
  const viewer = viewerOf(`refused for ${_reason}`)
  await viewer.give(30, 19)
  expect(await viewer.unlock(number, fields)).toEqual(answer)
  expect(await viewer.wallet()).toEqual({ coinsBalance: 30, bonus: 19 })
})

it('buys nothing by itself for a viewer who has turned that off', async () => {
  const viewer = viewerOf('decided')
  const byItself = { autoUnlocked: true }
  await viewer.give(500)
  expect(await viewer.unlock(5, byItself)).toMatchObject({ status: 200 })
  const choice = { userId: 'decided', seriesId: viewer.series.id, isAutoUnlock: false }
  await saveAutoUnlock(test.db, choice)
  expect(await viewer.unlock(6, byItself)).toMatchObject({ status: 403, body: { isAutoUnlockOff: true } })
  // Its answer was lost: it was paid before.
  expect(await viewer.unlock(5, byItself)).toMatchObject({ status: 200 })
  expect(await findProgress(test.db, 'decided', viewer.series.id)).toMatchObject({ isAutoUnlock: false })
  expect(await viewer.unlock(6)).toMatchObject({ status: 200 })
  expect(await viewer.wallet()).toEqual({ coinsBalance: 400, bonus: 0 })
})

it("refuses an episode of a branch that the viewer isn't on", async () => {
  const viewer = viewerOf('elsewhere', 'seven_days_before_you_qnv')
  await viewer.give(500)
  const other = viewer.series.branches[1]
  await viewer.unlock(5, { cost: 40, branchId: other?.id })
  await viewer.unlock(6, { cost: 40 })
  expect(await viewer.unlock(7, { cost: 40 })).toMatchObject({ status: 402 })
  expect(await viewer.wallet()).toEqual({ coinsBalance: 420, bonus: 0 })
})

it('frees the next few episodes after the wait, once', async () => {
  const viewer = viewerOf('patient')
  const started = await viewer.startCountdown()
  expect(started).toEqual({ isNew: true, expiresAt: later(180) })
  expect(await viewer.startCountdown(later(5))).toEqual({ isNew: false, expiresAt: later(180) })

  expect(await viewer.unlock(5, freeing, later(179))).toMatchObject({
    status: 403,
    body: { reason: expect.stringMatching(/running/) },
  })
  const ahead = { ...freeing, deviceUnixTime: later(181).getTime() }
  expect(await viewer.unlock(5, ahead, later(60))).toEqual({ status: 403, body: { invalidDeviceTime: true } })

  // Still the same one, though it has run out: nobody waits twice.
  expect(await viewer.startCountdown(later(200))).toEqual({ isNew: false, expiresAt: later(180) })
  // A device's clock may be a little ahead.
  const first = await viewer.unlock(5, ahead, later(179))
  expect(numbersOf(first)).toEqual([6, '7 locked'])
  expect(await viewer.unlock(5, freeing, later(182))).toEqual(first)
  expect(await viewer.unlock(7, freeing, later(182))).toMatchObject({ status: 403 })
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

it('lets only a developer choose the end of a countdown', async () => {
  const viewer = viewerOf('tester')
  expect(await viewer.startCountdown(start, { isDeveloper: false })).toEqual({
    isNew: true,
    expiresAt: later(180),
  })
  expect(await viewer.startCountdown(start, { isDeveloper: true })).toEqual({
    isNew: true,
    expiresAt: later(1),
  })
})
