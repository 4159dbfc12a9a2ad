import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { fifteenMinutes } from '@/client/serviceClient'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { wait } from '@/platform/network/wait'
import { useIsCountdownOver } from '../countdown/isCountdownOver'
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
  unlock: (episode: PlaylistEpisode) => Promise<UnlockResult>
  payload: { cost: number }
}

const MAX_ATTEMPTS = 3
const RETRY_DELAY_MS = 500

/**
 * Pays for the next episode in advance or, if that has failed, when the viewer reaches it. Returns true if the gate isn't
 * needed for now.
 */
export function useAutoUnlock({ isOn, series, episode, nextEpisode, isNeeded, unlock, payload }: AutoUnlock) {
  const { wallet, isFetching } = useWallet({ staleTime: fifteenMinutes })
  const isFree = useIsCountdownOver(series.seriesId)
  /** The episodes that auto-unlock could not unlock. Only a press may pay for them. */
  const [failedIds, setFailedIds] = useState<number[]>([])
  const addFailure = (id: number) => setFailedIds((ids) => [...ids, id])
  /** Bonus coins don't count for auto-unlock, although the service spends them first. */
  const mayPay = ({ id, cost }: PlaylistEpisode) =>
    isOn && !failedIds.includes(id) && (isFree || cost <= (wallet?.coinsBalance ?? 0))

  useAutoUnlockNext({
    series,
    episode,
    // While the balance is being refetched, the cached one may be outdated.
    nextEpisode: nextEpisode && !isFetching && mayPay(nextEpisode) ? nextEpisode : undefined,
    unlock,
    onRefusal: addFailure,
  })

  // A player behind another screen must not spend coins.
  const isDue = useIsFocused() && isNeeded && mayPay(episode)
  // Each attempt sends the current price.
  const unlockCurrent = useEffectEvent(() => unlock(episode))
  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has its own attempts
  useEffect(() => {
    if (!isDue) return
    const attempts = new AbortController()
    async function keepTrying() {
      for (let attempt = 1; !attempts.signal.aborted; attempt++) {
        const outcome = await unlockCurrent()
        if (attempts.signal.aborted || outcome.result === 'success') return
        const willRetry = isTemporary(outcome) && attempt < MAX_ATTEMPTS
        reportFailedAttempt(outcome, { payload, attempt, willRetry })
        if (!willRetry) return addFailure(episode.id)
        await wait(RETRY_DELAY_MS)
      }
    }
    void keepTrying()
    return () => attempts.abort()
  }, [isDue, episode.id])

  return isDue
}
