import type { claimedReward } from '@/contract/database/rewards'
import type { bonusPocket, episodeUnlock } from '@/contract/database/wallet'
import { type CatalogueSeries, findEpisode } from '../series/catalogue'
import { findLastUnlocked } from '../series/playlist'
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

/**
 * `debt` is how many coins of duplicate rewards the guest has spent. To make up for them, the guest keeps the episodes
 * bought last. `change` is what these cost beyond the debt.
 */
function keepUnlocks(guest: Unlock[], account: Unlock[], debt: number) {
  const isOwned = ({ episodeId }: Unlock) => account.some((own) => own.episodeId === episodeId)
  const bought = guest.filter(({ unlockType }) => unlockType === 'coins')
  // The account gets nothing for episodes that it already has, so they reduce the debt.
  let remaining = Math.max(0, debt - sum(bought.filter(isOwned).map(({ cost }) => cost)))
  const kept = new Set<Unlock>()
  for (const unlock of bought) {
    if (remaining <= 0) break
    if (isOwned(unlock)) continue
    kept.add(unlock)
    remaining -= unlock.cost
  }
  return { kept, change: Math.max(0, -remaining) }
}

/** Chooses what moves to the account. If both viewers have claimed the same reward, the account must not get it twice. */
export function chooseBelongings(guest: Belongings, account: Belongings, now: Date): Belongings {
  const duplicates = guest.claims.filter(({ name }) => account.claims.some((own) => own.name === name))
  const isDuplicate = (reward: string) => duplicates.some(({ name }) => name === reward)
  const duplicateCoins = sum(duplicates.map(({ coins }) => coins))
  const duplicateBonuses = guest.bonuses.filter(({ source }) => isDuplicate(source))
  // The guest may have spent these rewards. Then episodes stay with the guest instead.
  const spentCoins = Math.max(0, duplicateCoins - guest.coins)
  const spentBonus = sum(duplicateBonuses.map(({ redeemedBonus }) => redeemedBonus))
  const { kept, change } = keepUnlocks(guest.unlocks, account.unlocks, spentCoins + spentBonus)
  const isNew = ({ episodeId, unlockType }: Unlock) =>
    !account.unlocks.some((own) => own.episodeId === episodeId && own.unlockType === unlockType)
  return {
    coins: Math.max(0, guest.coins - duplicateCoins) + change,
    claims: guest.claims.filter(({ name }) => !isDuplicate(name)),
    bonuses: guest.bonuses.filter(
      ({ source, expires, redeemedBonus, initialBonus }) =>
        !isDuplicate(source) && expires > now && redeemedBonus < initialBonus,
    ),
    unlocks: guest.unlocks.filter((unlock) => !kept.has(unlock) && isNew(unlock)),
  }
}

interface Progresses {
  guest: ProgressRow
  account: ProgressRow | undefined
  series: CatalogueSeries | undefined
  /** The episodes that the account has unlocked, including those of the guest. */
  unlocked: ReadonlySet<number>
}

/**
 * Returns the account's new progress in a series, or undefined if the guest got no further than the account. If the
 * guest's episode is locked for the account, the progress moves back to the last unlocked episode.
 */
export function chooseProgress({ guest, account, series, unlocked }: Progresses) {
  const branch = series?.branches.find(({ id }) => id === guest.branchId)
  const lastWatched = findEpisode(branch, guest.currentEpisodeId)
  const episode = branch && lastWatched && findLastUnlocked(branch, unlocked, lastWatched.number)
  const isMovedBack = episode !== undefined && episode !== lastWatched
  const reached = isMovedBack ? episode.number : guest.maxEpisodeNumberReached
  if (account && account.maxEpisodeNumberReached >= reached) return undefined
  return {
    isAutoUnlock: account?.isAutoUnlock ?? guest.isAutoUnlock,
    maxEpisodeNumberReached: reached,
    ...(isMovedBack && { currentEpisodeId: episode.id, currentPosition: 0, isCompleted: false }),
  }
}
