import { useIsFocused } from 'expo-router'
import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import { describeEpisode } from '@/analytics/describeEpisode'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { fifteenMinutes } from '@/client/serviceClient'
import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { hapticError, hapticLightImpact } from '@/platform/device/haptics'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector } from '@/state/hooks'
import { i18n } from '@/texts/i18n'
import { selectEpisodeBeingUnlocked } from '../unlock/UnlockingLabel'
import { type UnlockResult, unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'
import { useWallet } from '../wallet/useWallet'
import { checkPurchases } from './checkPurchases'
import { changeGate, closedGate, type GateEvent, getOffer, isRetryDue, settleGate } from './gateState'
import { showUnlockError } from './showUnlockError'
import { useGateEvents } from './useGateEvents'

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

interface EpisodeGateOptions extends Omit<EpisodeGateProps, 'nextEpisode'> {
  /** Called if the viewer's balance is too small to unlock the episode. */
  onInsufficientFunds: (balance: number) => void
}

const RETRY_DELAY_MS = 500
/** After this time the sheet counts as open, even if the end of its opening animation wasn't reported. */
const SHEET_TIMEOUT_MS = 2000

/** Unlocks the current episode automatically, after a countdown, or when the viewer presses the button. */
export function useEpisodeGate({
  series,
  episode,
  onSuccessfulUnlock,
  onInsufficientFunds,
}: EpisodeGateOptions) {
  const { wallet, isFetching, refetch } = useWallet({ staleTime: fifteenMinutes })
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  const storedChoice = useAppSelector((state) => state.seriesProgress[series.seriesId]?.isAutoUnlock ?? null)
  const proposedChoice = storedChoice ?? !uncheckedTest?.autoUnlockUnchecked
  const coinsBalance = wallet?.coinsBalance ?? 0

  const gateInputs = {
    episode,
    isUnlocked: useAppSelector(({ playlist }) => episode.id in playlist.episodesUnlockedInCurrentSession),
    isPlayerInFront: useIsFocused(),
    isUnlockRunning: useAppSelector(selectEpisodeBeingUnlocked) !== undefined,
    isAutoUnlockOn: storedChoice === true,
    proposedChoice,
    coinsBalance,
  }
  const [state, setState] = useState(closedGate)
  const dispatch = useCallback((event: GateEvent) => setState((last) => changeGate(last, event)), [])
  // If the viewer has turned auto-unlock off on another device, uncheck the checkbox here. Otherwise the next press of
  // the unlock button would turn it on again.
  useEffect(() => {
    if (storedChoice === false) dispatch({ type: 'choice', isAutoUnlock: false })
  }, [storedChoice, dispatch])
  const settled = settleGate(state, gateInputs)
  if (settled !== state) setState(settled)

  const { sheet, task, countdown, isAutoUnlockChosen = proposedChoice } = state
  const { cost, isOffered } = getOffer(state, gateInputs)
  const isShown = sheet !== 'closed'

  const lockedEpisode = describeEpisode(series, episode)
  const payload = { ...lockedEpisode, cost, autoUnlockNextEpisode: storedChoice }
  useGateEvents({ isShown, isOffered, payload })

  /** Reads the latest state, because `failures` is reset if the viewer swipes to another episode during the request. */
  const checkRetry = useEffectEvent((outcome: UnlockResult) => isRetryDue(state, outcome))
  const unlock = useEffectEvent(async () => {
    if (!task) return
    const isAutomatic = task.cause === 'automatic'
    const outcome = await unlockRemoteEpisode({
      ...series,
      episodeId: episode.id,
      episodeNumber: episode.number,
      cost: task.cost,
      autoUnlocked: isAutomatic,
      autoUnlockNextEpisode: isAutomatic || isAutoUnlockChosen,
      isCountdownUnlocked: task.cause === 'countdown',
      onSuccessfulUnlock,
    })
    const willRetry = checkRetry(outcome)
    dispatch({ type: 'responded', outcome, listedCost: episode.cost, willRetry })
    if (outcome.result === 'success') return
    showUnlockError(outcome, { cost: task.cost, willRetry })
    if (task.cause === 'press') return
    const event = `debug_qnv_episode_gate-unlock_${willRetry ? 'retry' : 'failed'}`
    trackInfo(event, { ...payload, attempt: state.failures + 1 })
  })

  /** Checks whether the viewer has bought the episode, or coins, on another device. */
  const check = useEffectEvent(async (isStillNeeded: () => boolean) => {
    const { isEpisodeOpen, total = wallet?.total ?? 0 } = await checkPurchases(series, episode.id)
    if (!isStillNeeded()) return
    if (isEpisodeOpen) onSuccessfulUnlock()
    const isPayable = !isEpisodeOpen && total >= cost
    dispatch({ type: isPayable ? 'ready' : 'cancelled' })
    if (isEpisodeOpen || isPayable) return
    hapticError()
    onInsufficientFunds(total)
  })

  useEffect(() => {
    if (task?.step === 'running') void unlock()
    if (task?.step === 'checking') {
      let isNeeded = true
      void check(() => isNeeded)
      return () => {
        isNeeded = false
      }
    }
    if (task?.step === 'waiting') {
      const timer = setTimeout(() => dispatch({ type: 'ready' }), RETRY_DELAY_MS)
      return () => clearTimeout(timer)
    }
  }, [task, dispatch])

  useEffect(() => {
    if (sheet !== 'opening') return
    const timer = setTimeout(() => dispatch({ type: 'sheet opened' }), SHEET_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [sheet, dispatch])

  return {
    isShown,
    sheetNumber: state.sheetNumber,
    cost,
    isPressed: task?.cause === 'press',
    isCountdownFinished: countdown === 'finished',
    /** 0 while the balance is being refetched, because the cached one may be outdated. */
    coinsBalance: isFetching ? 0 : coinsBalance,
    lockedEpisode,
    isAutoUnlockChosen,
    onSheetOpened: () => dispatch({ type: 'sheet opened' }),
    endCountdown: () => dispatch({ type: 'countdown finished' }),

    toggleAutoUnlock() {
      const isAutoUnlock = !isAutoUnlockChosen
      trackInfo('episode_gate-auto_unlock_radio-toggled', {
        ...payload,
        previousValue: isAutoUnlockChosen,
        newValue: isAutoUnlock,
        coinsBalance: wallet?.coinsBalance,
      })
      dispatch({ type: 'choice', isAutoUnlock })
    },

    pressUnlock() {
      if (!wallet) {
        const error = 'attempted to unlock with no wallet data'
        sendErrorToSentry({ name: 'EpisodeGateError', error, context: { extra: payload } })
        alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
        void refetch()
        return
      }
      const { bonus, total } = wallet
      const isAutoUnlockNextEpisode = isAutoUnlockChosen
      const pressed = { ...payload, isAutoUnlockNextEpisode, coinsBalance, bonus }
      trackInfo('episode_gate-unlock_now-pressed', pressed)
      const isAffordable = total >= cost
      if (isAffordable) hapticLightImpact()
      dispatch({ type: 'pressed', episodeId: episode.id, cost, isAffordable })
    },
  }
}
