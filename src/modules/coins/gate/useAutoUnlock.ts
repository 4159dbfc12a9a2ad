import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { fifteenMinutes } from '@/client/queryClient'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { wait } from '@/platform/network/wait'
import { useAppSelector } from '@/state/hooks'
import { addEpisodeWithNewPrice } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { isTemporary, type UnlockResult } from '../unlock/unlockRemoteEpisode'
import { useWallet } from '../wallet/useWallet'
import { reportFailedAttempt } from './showUnlockError'
import { useAutoUnlockNext } from './useAutoUnlockNext'

interface AutoUnlock {
  /** True if the viewer has turned auto-unlock on. */
  isOn: boolean
  series: PlayerSeries
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** True if `episode` is locked, and the gate isn't shown. */
  isNeeded: boolean
  /** True if the countdown is over. */
  isFree: boolean
  unlock: (episode: PlaylistEpisode) => Promise<UnlockResult>
  payload: object
}

const MAX_ATTEMPTS = 3
const RETRY_DELAY_MS = 500

/**
 * Pays for the next episode in advance or, if that has failed, when the viewer reaches it. Returns true if the gate isn't
 * needed for now.
 */
export function useAutoUnlock({
  isOn,
  series,
  episode,
  nextEpisode,
  isNeeded,
  isFree,
  unlock,
  payload,
}: AutoUnlock) {
  const { wallet, isFetching } = useWallet({ staleTime: fifteenMinutes })
  const episodesWithNewPrice = useAppSelector(({ playlist }) => playlist.episodesWithNewPrice)
  /** The episodes that auto-unlock could not unlock while this player is open. */
  const [failedIds, setFailedIds] = useState<number[]>([])
  /** After a failure, only a press may pay for the episode. */
  function handleFailure({ id }: PlaylistEpisode, { updatedCost }: UnlockResult) {
    if (updatedCost === undefined) setFailedIds((ids) => [...ids, id])
    // Stored outside of the player, because the viewer may have closed it during the request.
    else store.dispatch(addEpisodeWithNewPrice(id))
  }
  /** The episodes that the viewer could not pay for while the previous one played. */
  const refusedInAdvance = useRef<number[]>([])
  function handleRefusalInAdvance(refused: PlaylistEpisode, outcome: UnlockResult) {
    // Coins may arrive before the viewer reaches the episode, so auto-unlock then tries again.
    if (outcome.result === 'insufficient-funds') refusedInAdvance.current.push(refused.id)
    else handleFailure(refused, outcome)
  }
  /** Bonus coins don't count for auto-unlock, although the service spends them first. */
  const mayPay = ({ id, cost }: PlaylistEpisode) =>
    isOn &&
    !failedIds.includes(id) &&
    !(id in episodesWithNewPrice) &&
    (isFree || cost <= (wallet?.coinsBalance ?? 0))

  useAutoUnlockNext({
    series,
    episode,
    // While the balance is being refetched, the cached one may be outdated.
    nextEpisode: nextEpisode && !isFetching && mayPay(nextEpisode) ? nextEpisode : undefined,
    unlock,
    onRefusal: handleRefusalInAdvance,
  })

  // A player behind another screen must not spend coins.
  const isDue = useIsFocused() && isNeeded && mayPay(episode)
  // The playlist can be reloaded between two attempts, so each one needs the current `episode`.
  const unlockCurrent = useEffectEvent(() => unlock(episode))
  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has its own attempts
  useEffect(() => {
    if (!isDue) return
    const attempts = new AbortController()
    async function keepTrying() {
      for (let attempt = 1; !attempts.signal.aborted; attempt++) {
        const outcome = await unlockCurrent()
        if (outcome.result === 'success') return
        // The viewer has left the episode. When they return, auto-unlock tries again, but not with a new price.
        if (attempts.signal.aborted && outcome.updatedCost === undefined) return
        const willRetry = isTemporary(outcome) && attempt < MAX_ATTEMPTS
        // If the balance is still too small, the gate shows it, and an alert isn't needed.
        const isExpected =
          outcome.result === 'insufficient-funds' && refusedInAdvance.current.includes(episode.id)
        if (!attempts.signal.aborted && !isExpected) {
          reportFailedAttempt(outcome, { payload, attempt, willRetry })
        }
        if (!willRetry) return handleFailure(episode, outcome)
        await wait(RETRY_DELAY_MS)
      }
    }
    void keepTrying()
    return () => attempts.abort()
  }, [isDue, episode.id])

  return isDue
}
