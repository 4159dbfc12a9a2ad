/** @jest-environment node */
import { eq } from 'drizzle-orm'
import { claimedReward } from '@/contract/database/rewards'
import { episodeUnlock } from '@/contract/database/wallet'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { createRandom } from '@/contract/testRandom'
import { openForTests, type TestDatabase } from '../database/openForTests'
import { findProgress } from '../series/progress'
import type { Service } from '../service'
import { saveDevice } from '../viewers/devices'
import { transferUser } from '../viewers/transfer'
import { saveAutoUnlock } from './autoUnlock'
import { claimReward } from './rewards'
import { createTestViewer } from './testViewer'
import { addBonus, addCoins, readWallet } from './wallet'

jest.setTimeout(600_000)

const HOUR_MS = 3_600_000

// Random viewers watch a series for some days. After each step, the service must have stored what is in their ledger,
// which follows the rules below. To test a new rule against all others, add it and a step that uses it.

interface Ledger {
  /** Coins and bonus coins. */
  coins: number
  /** The coins of each claimed reward. */
  rewards: Record<string, number>
  /** The price that was paid for each unlocked episode, by its number. */
  episodes: Record<number, number>
  countdownEnd?: Date
  isAutoUnlock?: boolean
  /** The number of the episode where the viewer resumes the series. */
  resumesAt?: number
}

const SERIES = 'signed_by_the_billionaire_qnv'
const FIRST_PAID_EPISODE = 9
const PRICE = 30
const EPISODES_PER_COUNTDOWN = 2
const timer = {
  type: 'unlocking_at_7am' as const,
  numberOfEpisodesToUnlockAfterWaitTime: EPISODES_PER_COUNTDOWN,
}

/** Each reward is granted once. */
const claim = (viewer: Ledger, reward: string, coins: number): Ledger =>
  reward in viewer.rewards
    ? viewer
    : { ...viewer, coins: viewer.coins + coins, rewards: { ...viewer.rewards, [reward]: coins } }

/** A countdown ends at the next 7 a.m., and lasts until an unlock. Starting it again changes nothing. */
const startCountdown = (viewer: Ledger, now: Date): Ledger => ({
  ...viewer,
  countdownEnd: viewer.countdownEnd ?? mornings.find((morning) => morning > now),
  // Viewers who have opened a series at a locked episode resume there.
  resumesAt: viewer.resumesAt ?? findLocked(viewer),
})

function unlock(viewer: Ledger, now: Date, request: Partial<UnlockEpisodeBody>): Ledger {
  // Auto-unlock does nothing after the viewer has turned it off.
  if (request.autoUnlocked && viewer.isAutoUnlock === false) return viewer
  // After a countdown, the next episodes are free, whatever the app requests.
  if (viewer.countdownEnd && viewer.countdownEnd <= now) return addEpisodes(viewer, EPISODES_PER_COUNTDOWN, 0)
  // A request that relies on a countdown never spends coins.
  if (request.isCountdownUnlocked || viewer.coins < PRICE) return viewer
  return addEpisodes(viewer, 1, PRICE)
}

/** Checks what an account has after an anonymous viewer (the "guest") has signed in to it. */
function checkSignIn(account: Ledger, guest: Ledger, result: Ledger) {
  // Rewards that both have claimed are withheld. They count as spent on episodes that both have bought, whose price is
  // lost anyway. No other coins are lost.
  const claimedTwice = sumOfShared(guest.rewards, account.rewards)
  const boughtTwice = sumOfShared(guest.episodes, account.episodes)
  expect(getWorth(result)).toBe(getWorth(account) + getWorth(guest) - Math.max(claimedTwice, boughtTwice))
  expect(result.rewards).toEqual({ ...guest.rewards, ...account.rewards })

  // The account keeps its episodes, and gets those that the guest has waited for.
  const waitedFor = Object.keys(guest.episodes).filter((number) => guest.episodes[Number(number)] === 0)
  const expected = [...Object.keys(account.episodes), ...waitedFor]
  expect(Object.keys(result.episodes)).toEqual(expect.arrayContaining(expected))

  // If both have a countdown, the one that ends first is kept.
  const ends = [account, guest].flatMap(({ countdownEnd }) => countdownEnd ?? [])
  expect(result.countdownEnd).toEqual(ends.sort((a, b) => Number(a) - Number(b))[0])

  // Auto-unlock stays off if either of them has turned it off.
  if ([account, guest].some(({ isAutoUnlock }) => isAutoUnlock === false)) {
    expect(result.isAutoUnlock).toBe(false)
  }
}

/** The viewers live in Berlin, where daylight saving time starts on 29 March. */
const DAYLIGHT_SAVING_START = new Date('2026-03-29T01:00:00Z')
const mornings = [28, 29, 30, 31].map((day) => new Date(`2026-03-${day}T07:00:00+0${day < 29 ? 1 : 2}:00`))

function findLocked({ episodes }: Ledger) {
  let number = FIRST_PAID_EPISODE
  while (number in episodes) number += 1
  return number
}

function addEpisodes(viewer: Ledger, count: number, price: number): Ledger {
  const episodes = { ...viewer.episodes }
  for (let added = 0; added < count; added++) episodes[findLocked({ ...viewer, episodes })] = price
  const resumesAt = viewer.resumesAt ?? findLocked(viewer)
  const coins = viewer.coins - price
  return { ...viewer, coins, episodes, countdownEnd: undefined, isAutoUnlock: true, resumesAt }
}

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)
const getWorth = ({ coins, episodes }: Ledger) => coins + sum(Object.values(episodes))
const sumOfShared = (some: Record<string, number>, others: object) =>
  sum(Object.entries(some).flatMap(([key, value]) => (key in others ? value : [])))

let test: TestDatabase
beforeAll(async () => {
  test = await openForTests()
})
afterAll(() => test.close())

async function read(userId: string, now: Date): Promise<Ledger> {
  const { db } = test
  const series = test.findSeries(SERIES)
  const numberOf = (id: number) => series.branches[0]?.episodes.find((episode) => episode.id === id)?.number
  const progress = await findProgress(db, userId, series.id)
  const unlocks = await db.select().from(episodeUnlock).where(eq(episodeUnlock.userId, userId))
  const { coinsBalance, bonus } = await readWallet({ db, now, userId })
  const claims = await db.select().from(claimedReward).where(eq(claimedReward.userId, userId))
  return {
    coins: coinsBalance + bonus,
    rewards: Object.fromEntries(claims.map(({ name, coins }) => [name, coins])),
    episodes: Object.fromEntries(unlocks.map(({ episodeId, cost }) => [numberOf(episodeId), cost])),
    countdownEnd: progress?.countdownExpiresAt ?? undefined,
    isAutoUnlock: progress?.isAutoUnlock ?? undefined,
    resumesAt: progress && numberOf(progress.currentEpisodeId),
  }
}

const seeds = Array.from({ length: 6 }, (_, index) => index + 1)
it.each(seeds)('agrees with the ledger of random viewer %i', async (seed) => {
  const { db, catalogue } = test
  const next = createRandom(seed * 7919)
  const random = (end: number) => Math.floor(next() * end)
  let now = new Date('2026-03-27T12:00:00Z')
  const service = {
    database: db,
    catalogue,
    accounts: { findById: async () => ({}) },
    now: () => now,
  } as unknown as Service

  async function createViewer(userId: string) {
    await saveDevice(service, userId, { deviceId: userId, timezone: 'Europe/Berlin' })
    const ledger: Ledger = { coins: 0, rewards: {}, episodes: {} }
    return { ...createTestViewer(test, userId, SERIES), userId, ledger }
  }
  type Viewer = Awaited<ReturnType<typeof createViewer>>
  const account = await createViewer(`account ${seed}`)
  let guest = await createViewer(`guest ${seed}`)

  const unlockWith = (body: Partial<UnlockEpisodeBody>) => async (viewer: Viewer) => {
    await viewer.unlock(findLocked(viewer.ledger), { now, timer, body })
    return unlock(viewer.ledger, now, body)
  }
  /** Each step sends a request to the service, and returns the viewer's new ledger. */
  const steps: Record<string, (viewer: Viewer) => Promise<Ledger>> = {
    async wait({ ledger }) {
      now = new Date(now.getTime() + (1 + random(12)) * HOUR_MS)
      return ledger
    },
    async 'buy coins'({ userId, ledger }) {
      const owner = { db, now, userId }
      if (random(2)) await addCoins(owner, 40)
      else await addBonus(owner, { bonus: 40, lastsMs: 30 * 24 * HOUR_MS, source: 'purchase' })
      return { ...ledger, coins: ledger.coins + 40 }
    },
    async 'claim a reward'({ userId, ledger }) {
      const name = ['follow-instagram', 'follow-tiktok', 'follow-facebook'][random(3)] ?? ''
      await claimReward({ db, now, userId, language: 'en', name })
      return claim(ledger, name, 10)
    },
    async 'start a countdown'(viewer) {
      const body = { userTimezoneOffset: now < DAYLIGHT_SAVING_START ? -60 : -120 }
      await viewer.startCountdown(findLocked(viewer.ledger), { now, timer, body })
      return startCountdown(viewer.ledger, now)
    },
    'unlock an episode': unlockWith({}),
    'unlock automatically': unlockWith({ autoUnlocked: true }),
    'unlock after a countdown': unlockWith({ isCountdownUnlocked: true }),
    async 'turn auto-unlock off'({ userId, series, ledger }) {
      const hasProgress = await saveAutoUnlock(db, { userId, seriesId: series.id, isAutoUnlock: false })
      return hasProgress ? { ...ledger, isAutoUnlock: false } : ledger
    },
    async 'use a phone in New York'({ userId, ledger }) {
      const signedOutAt = random(2) ? now : null
      await saveDevice(service, userId, { deviceId: 'other phone', timezoneOffset: 240, signedOutAt })
      return ledger
    },
    async 'sign in'() {
      const { userId, ledger } = guest
      await transferUser(service, { from: userId, to: account.userId, deviceId: userId })
      const result = await read(account.userId, now)
      checkSignIn(account.ledger, ledger, result)
      guest = await createViewer(`${userId}+`)
      return result
    },
  }

  const history: string[] = []
  for (let count = 0; count < 60; count++) {
    const step = Object.keys(steps)[random(Object.keys(steps).length)] ?? ''
    const viewer = step === 'sign in' || random(2) ? account : guest
    history.push(`${now.toISOString()} ${viewer.userId}: ${step}`)
    try {
      viewer.ledger = (await steps[step]?.(viewer)) ?? viewer.ledger
      expect(await read(viewer.userId, now)).toEqual(viewer.ledger)
    } catch (error) {
      throw new Error(`${history.slice(-12).join('\n')}\n${error}`)
    }
  }
})
