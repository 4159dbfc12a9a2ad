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
import { unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'
import { useWallet } from '../wallet/useWallet'
import { askWhatIsOwned } from './askWhatIsOwned'
import { closedGate, type GateEvent, moveGate, readOffer, settleGate, willTryAgain } from './gateState'
import { tellFailure } from './tellFailure'
import { useGateEvents } from './useGateEvents'

export interface EpisodeGateProps {
  /** Another series needs a gate of its own: the choice made here is stored for this one. */
  facts: PlayerSeries
  /** The one in view. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** The episode in view is about to get its stream. */
  onSuccessfulUnlock: () => void
}

interface EpisodeGateOptions extends Omit<EpisodeGateProps, 'nextEpisode'> {
  /** The viewer can't pay: so much is all they have. */
  onRefusal: (balance: number) => void
}

const PAUSE_BETWEEN_ATTEMPTS = 500
/** The countdown's end waits no longer for the sheet to slide in. */
const MAX_SLIDE = 2000

/** Decides whether the episode in view opens by itself or for a press, and sees to it. */
export function useEpisodeGate({ facts, episode, onSuccessfulUnlock, onRefusal }: EpisodeGateOptions) {
  const { wallet, isFetching, refetch } = useWallet({ staleTime: fifteenMinutes })
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  const storedChoice = useAppSelector((state) => state.seriesProgress[facts.seriesId]?.isAutoUnlock ?? null)
  const proposedChoice = storedChoice ?? !uncheckedTest?.autoUnlockUnchecked
  const coinsBalance = wallet?.coinsBalance ?? 0

  const gateFacts = {
    episode,
    isUnlocked: useAppSelector(({ playlist }) => episode.id in playlist.episodesUnlockedInCurrentSession),
    isPlayerInFront: useIsFocused(),
    isUnlockRunning: useAppSelector(selectEpisodeBeingUnlocked) !== undefined,
    isAutoUnlockOn: storedChoice === true,
    proposedChoice,
    coinsBalance,
  }
  const [state, setState] = useState(closedGate)
  const move = useCallback((event: GateEvent) => setState((last) => moveGate(last, event)), [])
  // Turned off elsewhere, it must not come back with the next press.
  useEffect(() => {
    if (storedChoice === false) move({ type: 'chosen', isAutoUnlock: false })
  }, [storedChoice, move])
  const settled = settleGate(state, gateFacts)
  if (settled !== state) setState(settled)

  const { sheet, task, countdown, isAutoUnlockChosen = proposedChoice } = state
  const { cost, isOffered } = readOffer(state, gateFacts)
  const isShown = sheet !== 'away'

  const awaitedEpisode = describeEpisode(facts, episode)
  const payload = { ...awaitedEpisode, cost, autoUnlockNextEpisode: storedChoice }
  useGateEvents({ isShown, isOffered, payload })

  const unlock = useEffectEvent(async () => {
    if (!task) return
    const isAutomatic = task.cause === 'automatic'
    const answer = await unlockRemoteEpisode({
      ...facts,
      episodeId: episode.id,
      episodeNumber: episode.number,
      cost: task.cost,
      autoUnlocked: isAutomatic,
      autoUnlockNextEpisode: isAutomatic || isAutoUnlockChosen,
      isCountdownUnlocked: task.cause === 'countdown',
      onSuccessfulUnlock,
    })
    move({ type: 'answered', answer, listedCost: episode.cost })
    if (answer.result === 'success') return
    const isRetryDue = willTryAgain(state, answer)
    tellFailure(answer, { cost: task.cost, willTryAgain: isRetryDue })
    if (task.cause === 'press') return
    const event = `debug_qnv_episode_gate-unlock_${isRetryDue ? 'retry' : 'failed'}`
    trackInfo(event, { ...payload, attempt: state.failures + 1 })
  })

  /** The viewer may have bought the episode, or coins, on another device. */
  const ask = useEffectEvent(async (isStillWanted: () => boolean) => {
    const known = wallet?.total ?? 0
    const { isEpisodeOpen, total = known } = await askWhatIsOwned(facts, episode.id)
    if (!isStillWanted()) return
    if (isEpisodeOpen) onSuccessfulUnlock()
    const isPayable = !isEpisodeOpen && total >= cost
    move({ type: isPayable ? 'ready' : 'given up' })
    if (isEpisodeOpen || isPayable) return
    hapticError()
    onRefusal(total)
  })

  useEffect(() => {
    if (task?.step === 'runs') void unlock()
    if (task?.step === 'asks') {
      let isWanted = true
      void ask(() => isWanted)
      return () => {
        isWanted = false
      }
    }
    if (task?.step === 'rests') {
      const timer = setTimeout(() => move({ type: 'ready' }), PAUSE_BETWEEN_ATTEMPTS)
      return () => clearTimeout(timer)
    }
  }, [task, move])

  useEffect(() => {
    if (sheet !== 'arriving') return
    const timer = setTimeout(() => move({ type: 'sheet opened' }), MAX_SLIDE)
    return () => clearTimeout(timer)
  }, [sheet, move])

  return {
    isShown,
    sheetNumber: state.sheetNumber,
    cost,
    isPressed: task?.cause === 'press',
    isTimeUp: countdown === 'over',
    /** 0 until the service has told what the last unlock left. */
    coinsBalance: isFetching ? 0 : coinsBalance,
    awaitedEpisode,
    isAutoUnlockChosen,
    onSheetOpened: () => move({ type: 'sheet opened' }),
    endCountdown: () => move({ type: 'countdown over' }),

    toggleAutoUnlock() {
      const isAutoUnlock = !isAutoUnlockChosen
      trackInfo('episode_gate-auto_unlock_radio-toggled', {
        ...payload,
        previousValue: isAutoUnlockChosen,
        newValue: isAutoUnlock,
        coinsBalance: wallet?.coinsBalance,
      })
      move({ type: 'chosen', isAutoUnlock })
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
      move({ type: 'pressed', episodeId: episode.id, cost, isAffordable })
    },
  }
}
