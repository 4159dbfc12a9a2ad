import type { claimedReward } from '@/contract/database/rewards'
import type { bonusPocket, episodeUnlock } from '@/contract/database/wallet'
import { type CatalogueSeries, findEpisode } from '../series/catalogue'
import { findLastReachable, isLocked } from '../series/playlist'
import type { ProgressRow } from '../series/progress'

// Rules for what an account gets when the anonymous viewer of a device (the "guest") signs in to it.

type Claim = typeof claimedReward.$inferSelect
type Bonus = typeof bonusPocket.$inferSelect
type Unlock = typeof episodeUnlock.$inferSelect

export interface Belongings {
  coins: number
  claims: Claim[]
  bonuses: Bonus[]
  /** The newest one first. */
  unlocks: Unlock[]
}

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)

/** Chooses what moves to the account. If both viewers have claimed the same reward, the account must not get it twice. */
export function chooseBelongings(guest: Belongings, account: Belongings, now: Date): Belongings {
  const duplicates = guest.claims.filter(({ name }) => account.claims.some((own) => own.name === name))
  const isDuplicate = (reward: string) => duplicates.some(({ name }) => name === reward)
  const isOwned = ({ episodeId }: Unlock) => account.unlocks.some((own) => own.episodeId === episodeId)
  const bought = guest.unlocks.filter(({ unlockType }) => unlockType === 'coins')

  const duplicateCoins = sum(duplicates.map(({ coins }) => coins))
  const spentDuplicateBonus = sum(
    guest.bonuses.filter(({ source }) => isDuplicate(source)).map(({ redeemedBonus }) => redeemedBonus),
  )
  // Count duplicate rewards as spent first on episodes that the account already has, because it gets nothing for these.
  const spentOnOwned = sum(bought.filter(isOwned).map(({ cost }) => cost))
  let coins = guest.coins - Math.max(0, duplicateCoins + spentDuplicateBonus - spentOnOwned)
  // If the guest has spent more of these rewards, the episodes bought last don't move.
  const notMoved = new Set<Unlock>()
  for (const unlock of bought.filter((one) => !isOwned(one))) {
    if (coins >= 0) break
    notMoved.add(unlock)
    coins += unlock.cost
  }

  return {
    coins: Math.max(0, coins),
    claims: guest.claims.filter(({ name }) => !isDuplicate(name)),
    bonuses: guest.bonuses.filter(
      ({ source, expires, redeemedBonus, initialBonus }) =>
        !isDuplicate(source) && expires > now && redeemedBonus < initialBonus,
    ),
    unlocks: guest.unlocks.filter((unlock) => !notMoved.has(unlock) && !isOwned(unlock)),
  }
}

/**
 * Returns the guest's progress in a series as the account can continue it, which is at most at its first locked episode.
 * `unlocked` contains the account's episodes, including those that have moved from the guest.
 */
export function limitProgress(
  guest: ProgressRow,
  series: CatalogueSeries | undefined,
  unlocked: ReadonlySet<number>,
) {
  const branch = series?.branches.find(({ id }) => id === guest.branchId)
  const current = findEpisode(branch, guest.currentEpisodeId)
  const episode = branch && current && findLastReachable(branch, unlocked, current.number)
  const isMovedBack = episode !== undefined && episode !== current
  const reached = isMovedBack ? episode.number : guest.maxEpisodeNumberReached
  // The guest may have opened a locked episode, and then returned to an earlier one.
  const last = branch && findLastReachable(branch, unlocked, reached)
  return {
    lastWatchedNumber: last && isLocked(last, unlocked) ? last.number - 1 : reached,
    progress: {
      maxEpisodeNumberReached: reached,
      ...(isMovedBack && { currentEpisodeId: episode.id, currentPosition: 0, isCompleted: false }),
    },
  }
}

/** Merges the settings of both viewers for a series. */
export function mergeSettings(guest: ProgressRow, account: ProgressRow | undefined) {
  const choices = [guest.isAutoUnlock, account?.isAutoUnlock]
  const ends = [guest, account].flatMap((progress) => progress?.countdownExpiresAt ?? [])
  return {
    // If the viewer has turned auto-unlock off on either side, they must not pay automatically.
    isAutoUnlock: choices.includes(false) ? false : choices.includes(true) || null,
    // Keep the countdown that ends first, because a sign-in must not extend the wait.
    countdownExpiresAt: ends.sort((a, b) => a.getTime() - b.getTime())[0] ?? null,
  }
}
