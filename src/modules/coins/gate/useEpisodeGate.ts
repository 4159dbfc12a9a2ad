import { useIsFocused } from 'expo-router'
import { useEffect, useState } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { playlistQuery } from '@/client/playlistQuery'
import { fifteenMinutes, queryClient } from '@/client/queryClient'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { isForSale, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import { hapticError, hapticLightImpact } from '@/platform/device/haptics'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import { addEpisodeWithNewPrice, setFirstPrice } from '@/state/slices/playlistSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'
import { useIsCountdownOver } from '../countdown/isCountdownOver'
import { selectEpisodeBeingUnlocked } from '../unlock/UnlockingLabel'
import { type UnlockCause, unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'
import { useWallet } from '../wallet/useWallet'
import { showUnlockError } from './showUnlockError'
import { useAutoUnlock } from './useAutoUnlock'
import { useAutoUnlockChoice } from './useAutoUnlockChoice'
import { useCountdownUnlock } from './useCountdownUnlock'
import { useGateEvents } from './useGateEvents'
import { useReturnToGate } from './useReturnToGate'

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

/** Shows a sheet where the viewer can pay or wait for a locked episode, unless auto-unlock pays for it. */
export function useEpisodeGate({
  series,
  episode,
  nextEpisode,
  onSuccessfulUnlock,
  onInsufficientFunds,
}: EpisodeGateOptions) {
  const { seriesId } = series
  const { userId } = useUser()
  const { wallet, refetch } = useWallet({ staleTime: fifteenMinutes })
  // The viewer may have spent coins on another device.
  useReturnToForeground(() => void refetch())
  const [isShown, setIsShown] = useState(false)
  const { storedChoice, isChecked, setChoice } = useAutoUnlockChoice(seriesId, isShown)

  /** A price that the service has returned because the listed one is old. It counts until the playlist is reloaded. */
  const [newPrice, setNewPrice] = useState<{ listed: PlaylistEpisode; cost: number }>()
  const cost = newPrice?.listed === episode ? newPrice.cost : episode.cost
  const lockedEpisode = describeEpisode(series, episode)
  const payload = { ...lockedEpisode, cost, autoUnlockNextEpisode: storedChoice }
  /** The episode of an unlock that got no valid response. The service may have unlocked it anyway. */
  const [uncertainId, setUncertainId] = useState<number>()

  async function unlock(cause: UnlockCause, listed = episode, retries?: number) {
    // Stored outside of the player, because the viewer may close it between two attempts.
    const firstPrice = store.getState().playlist.firstPrices[listed.id] ?? listed.cost
    store.dispatch(setFirstPrice({ episodeId: listed.id, cost: firstPrice }))
    const outcome = await unlockRemoteEpisode({
      ...series,
      episodeId: listed.id,
      episodeNumber: listed.number,
      // Auto-unlock must not pay a new price that the viewer hasn't seen. It repeats the first price even if the playlist
      // was reloaded since, so that the service refuses it.
      cost: cause === 'auto-unlock' ? firstPrice : cost,
      cause,
      autoUnlockNextEpisode: isChecked,
      retries,
      onSuccessfulUnlock: listed === episode ? onSuccessfulUnlock : undefined,
    })
    const { updatedCost, isTemporary } = outcome
    if (updatedCost !== undefined) setNewPrice({ listed, cost: updatedCost })
    if (isTemporary) setUncertainId(listed.id)
    return outcome
  }

  const isUnlockRunning = useAppSelector(selectEpisodeBeingUnlocked) !== undefined
  const unlockedIds = useAppSelector(({ playlist }) => playlist.episodesUnlockedInCurrentSession)
  const isLocked = isForSale(episode) && !(episode.id in unlockedIds)
  const isFree = useIsCountdownOver(seriesId)

  const uncertain = [episode, nextEpisode].find((one) => one?.id === uncertainId)
  const wasUnlockedAnyway = uncertain !== undefined && !isForSale(uncertain) && !(uncertain.id in unlockedIds)
  useEffect(() => {
    // The service has then also stored the choice for auto-unlock, and removed the countdown.
    if (wasUnlockedAnyway) store.dispatch(expireProgress('old'))
  }, [wasUnlockedAnyway])

  const isAutoUnlocking = useAutoUnlock({
    isOn: storedChoice === true,
    series,
    episode,
    nextEpisode,
    isNeeded: isLocked && !isShown,
    isFree,
    unlock: (episode) => unlock('auto-unlock', episode),
    payload,
  })
  // Once the gate is shown, it stays until the viewer sees an unlocked episode.
  const shouldShow = isLocked && (isShown || !(isAutoUnlocking || isUnlockRunning))
  const isPlayerInFront = useIsFocused()
  if (isPlayerInFront && shouldShow !== isShown) setIsShown(shouldShow)

  useCountdownUnlock({
    isGateOpen: isPlayerInFront && isShown,
    unlock: (retries) => unlock('countdown', episode, retries),
    payload,
  })
  useGateEvents({ isShown, isLocked, payload })
  useReturnToGate(isLocked, lockedEpisode)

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
      const { coinsBalance, bonus, total } = wallet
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
      if (outcome.result !== 'success') showUnlockError(outcome)
      // The viewer may go back without paying. Auto-unlock must not pay this price when they return.
      if (outcome.updatedCost !== undefined) store.dispatch(addEpisodeWithNewPrice(episode.id))
    },
  }
}
