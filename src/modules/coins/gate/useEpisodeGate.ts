import { useIsFocused } from 'expo-router'
import { useState } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { playlistQuery } from '@/client/playlistQuery'
import { fifteenMinutes, queryClient } from '@/client/serviceClient'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { isForSale, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { hapticError, hapticLightImpact } from '@/platform/device/haptics'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import { i18n } from '@/texts/i18n'
import { useIsCountdownOver } from '../countdown/isCountdownOver'
import { selectEpisodeBeingUnlocked } from '../unlock/UnlockingLabel'
import { type UnlockCause, unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'
import { useWallet } from '../wallet/useWallet'
import { showUnlockError } from './showUnlockError'
import { useAutoUnlockChoice } from './useAutoUnlockChoice'
import { useAutoUnlockNext } from './useAutoUnlockNext'
import { useGateEvents } from './useGateEvents'
import { useReturnToGate } from './useReturnToGate'
import { useUnlockWithoutPress } from './useUnlockWithoutPress'

export interface EpisodeGateProps {
  /**
   * The series of the episode. Use another component instance for another series, because the instance stores the
   * viewer's choice for auto-unlock.
   */
  series: PlayerSeries
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** Called when the episode has been unlocked. The cached playlist may not contain its stream URL yet. */
  onSuccessfulUnlock: () => void
}

interface EpisodeGateOptions extends EpisodeGateProps {
  /** Called if the viewer's balance is too small to unlock the episode. */
  onInsufficientFunds: (balance: number) => void
}

/**
 * Unlocks the current episode and the next one automatically, or shows a sheet where the viewer can pay or wait for the
 * current one.
 */
export function useEpisodeGate({
  series,
  episode,
  nextEpisode,
  onSuccessfulUnlock,
  onInsufficientFunds,
}: EpisodeGateOptions) {
  const { seriesId } = series
  /** A price that the service has returned for the episode. It counts until the playlist has been reloaded. */
  const [newPrice, setNewPrice] = useState<{ episode: PlaylistEpisode; cost: number }>()
  const { cost } = newPrice?.episode === episode ? newPrice : episode
  const { userId } = useUser()
  const { wallet, isFetching, refetch } = useWallet({ staleTime: fifteenMinutes })
  const coinsBalance = wallet?.coinsBalance ?? 0
  // The viewer may have spent coins on another device.
  useReturnToForeground(() => void refetch())

  const { storedChoice, isChecked, setChoice } = useAutoUnlockChoice(seriesId)

  const isUnlockRunning = useAppSelector(selectEpisodeBeingUnlocked) !== undefined
  const isUnlocked = useAppSelector(({ playlist }) => episode.id in playlist.episodesUnlockedInCurrentSession)
  const isLocked = isForSale(episode) && !isUnlocked
  const isFree = useIsCountdownOver(seriesId)

  /** The episodes that auto-unlock could not unlock. Only a press may pay for them. */
  const [failedIds, setFailedIds] = useState<number[]>([])
  const addFailure = (id: number) => setFailedIds((ids) => [...ids, id])
  /** Bonus coins don't count for auto-unlock, although the service spends them first. */
  const mayAutoUnlock = ({ id, cost }: PlaylistEpisode) =>
    storedChoice === true && !failedIds.includes(id) && (isFree || cost <= coinsBalance)

  /** Once the gate is shown, it stays until the episode is unlocked, or the viewer has swiped to an unlocked one. */
  const [isShown, setIsShown] = useState(false)
  const isAutoUnlockDue = isLocked && !isShown && mayAutoUnlock(episode)
  const shouldShow = isLocked && (isShown || !(isAutoUnlockDue || isUnlockRunning))
  // While the viewer can't see the player, the gate stays as it is, and nothing is unlocked.
  const isPlayerInFront = useIsFocused()
  if (isPlayerInFront && shouldShow !== isShown) setIsShown(shouldShow)

  const lockedEpisode = describeEpisode(series, episode)
  const payload = { ...lockedEpisode, cost, autoUnlockNextEpisode: storedChoice }
  useGateEvents({ isShown, isLocked, payload })
  useReturnToGate(isLocked, lockedEpisode)

  async function unlock(cause: UnlockCause) {
    const outcome = await unlockRemoteEpisode({
      ...series,
      episodeId: episode.id,
      episodeNumber: episode.number,
      cost,
      cause,
      autoUnlockNextEpisode: isChecked,
      onSuccessfulUnlock,
    })
    if (outcome.result === 'failed' && outcome.updatedCost !== undefined) {
      setNewPrice({ episode, cost: outcome.updatedCost })
    }
    return outcome
  }

  useUnlockWithoutPress({
    isAutoUnlockDue: isPlayerInFront && isAutoUnlockDue,
    isGateOpen: isPlayerInFront && isShown,
    payload,
    unlock,
    onGiveUp: () => addFailure(episode.id),
  })
  useAutoUnlockNext({
    series,
    episode,
    nextEpisode,
    // While the balance is being refetched, the cached one may be outdated.
    isAllowed: !isFetching && nextEpisode !== undefined && mayAutoUnlock(nextEpisode),
    onRefusal: addFailure,
  })

  return {
    isShown,
    isLocked,
    isFree,
    cost,
    isPaying: isShown && isUnlockRunning && !isFree,
    lockedEpisode,
    isAutoUnlockChosen: isChecked,

    toggleAutoUnlock() {
      trackInfo('episode_gate-auto_unlock_radio-toggled', {
        ...payload,
        previousValue: isChecked,
        newValue: !isChecked,
        coinsBalance: wallet?.coinsBalance,
      })
      setChoice(!isChecked)
    },

    async pressUnlock() {
      // The sheet can still be pressed while it closes.
      if (!isLocked) return
      if (!wallet) {
        const error = 'attempted to unlock with no wallet data'
        sendErrorToSentry({ name: 'EpisodeGateError', error, context: { extra: payload } })
        alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
        void refetch()
        return
      }
      const { bonus, total } = wallet
      const pressed = { ...payload, isAutoUnlockNextEpisode: isChecked, coinsBalance, bonus }
      trackInfo('episode_gate-unlock_now-pressed', pressed)
      if (total < cost) {
        hapticError()
        onInsufficientFunds(total)
        // The viewer may have bought coins, or the episode, on another device.
        void refetch()
        void queryClient.invalidateQueries(playlistQuery({ userId, seriesId }))
        return
      }
      hapticLightImpact()
      const outcome = await unlock('press')
      if (outcome.result !== 'success') showUnlockError(outcome, { cost, willRetry: false })
    },
  }
}
