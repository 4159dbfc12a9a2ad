import type { ProgressRow } from '../series/progress'
import { type Belongings, chooseBelongings, mergeSettings } from './transferRules'

const now = new Date('2026-12-01T12:00:00Z')

/** `claims` has the coins of each claimed reward, `unlocks` the episodes bought for 30 coins, the newest one first. */
function viewer(coins: number, claims: Record<string, number>, unlocks: number[], spentBonus = 0) {
  const expires = new Date(now.getTime() + 1000)
  return {
    coins,
    claims: Object.entries(claims).map(([name, reward]) => ({ name, coins: reward })),
    bonuses: [{ source: 'survey', initialBonus: 50, redeemedBonus: spentBonus, expires }],
    unlocks: unlocks.map((episodeId) => ({ episodeId, unlockType: 'coins', cost: 30 })),
  } as Belongings
}

const all = { coins: 40, claims: ['survey'], bonuses: 1, episodes: [6, 5] }
it.each([
  ['everything', viewer(40, { survey: 0 }, [6, 5]), viewer(0, {}, []), all],
  [
    'only episodes that it does not have yet',
    viewer(40, { survey: 0 }, [6, 5]),
    viewer(0, {}, [5]),
    { ...all, episodes: [6] },
  ],
  [
    'neither coins nor bonus of a reward that it has claimed as well',
    viewer(40, { survey: 10 }, [6, 5]),
    viewer(0, { survey: 10 }, []),
    { coins: 30, claims: [], bonuses: 0, episodes: [6, 5] },
  ],
  [
    'no episode that was bought with such coins, but the rest of its price',
    viewer(0, { survey: 10 }, [6, 5]),
    viewer(0, { survey: 10 }, []),
    { coins: 20, claims: [], bonuses: 0, episodes: [5] },
  ],
  [
    'all but one of the new episodes if such a bonus has also paid for one that both have unlocked',
    viewer(0, { survey: 0 }, [7, 6, 5], 50),
    viewer(0, { survey: 0 }, [7]),
    { coins: 10, claims: [], bonuses: 0, episodes: [5] },
  ],
  [
    'all other coins if the guest has spent such a reward on an episode that both have bought',
    viewer(20, { survey: 30 }, [5]),
    viewer(0, { survey: 30 }, [5]),
    { coins: 20, claims: [], bonuses: 0, episodes: [] },
  ],
])('gives an account %s', (_, guest, account, expected) => {
  const { coins, claims, bonuses, unlocks } = chooseBelongings(guest, account, now)
  expect({
    coins,
    claims: claims.map(({ name }) => name),
    bonuses: bonuses.length,
    episodes: unlocks.map(({ episodeId }) => episodeId),
  }).toEqual(expected)
})

it('keeps the countdown that ends first, whichever viewer has started it', () => {
  const later = new Date(now.getTime() + 1000)
  const progress = (countdownExpiresAt: Date | null) => ({ countdownExpiresAt }) as ProgressRow
  const merge = (guest: Date | null, account: Date | null) =>
    mergeSettings(progress(guest), progress(account)).countdownExpiresAt
  expect([merge(now, later), merge(later, now), merge(null, later)]).toEqual([now, now, later])
})
