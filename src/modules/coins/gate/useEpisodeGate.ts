import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { fifteenMinutes } from '@/client/serviceClient'
import { useValueAsRef } from '@/components/useValueAsRef'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { alert } from '@/platform/dialogs'
import { hapticError, hapticLightImpact } from '@/platform/haptics'
import { wait } from '@/platform/wait'
import { useAppDispatch, useAppSelector } from '@/state/hooks'
import { setIsEpisodeGateVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'
import { selectEpisodeBeingUnlocked } from '../unlock/UnlockingLabel'
import type { UnlockableSeries } from '../unlock/unlockRemoteEpisode'
import { useWallet } from '../wallet/useWallet'
import { decideGate } from './decideGate'
import { type GateOutcome, unlockFromGate, unlockWithPatience } from './unlockFromGate'

export interface EpisodeGateProps {
  /** Another series needs a gate of its own: the choice made here is stored for this one. */
  series: UnlockableSeries
  /** The one in view. */
  episode: PlaylistEpisode
  nextEpisode: PlaylistEpisode | undefined
  /** The episode in view is about to get its stream. */
  onSuccessfulUnlock: () => void
}

const SHEET_POLL = 100
const MAX_SHEET_POLLS = 20

/** Decides whether the episode in view opens by itself or for a press, and sees to it. */
export function useEpisodeGate({
  series,
  episode,
  onSuccessfulUnlock,
}: Omit<EpisodeGateProps, 'nextEpisode'>) {
  const dispatch = useAppDispatch()
  const { wallet, isFetching, refetch } = useWallet({ staleTime: fifteenMinutes })
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  const storedChoice = useAppSelector((state) => state.seriesProgress[series.seriesId]?.isAutoUnlock ?? null)
  const isUnlockRunning = useAppSelector(selectEpisodeBeingUnlocked) !== undefined
  const isUnlocked = useAppSelector(({ playlist }) => episode.id in playlist.episodesUnlockedInCurrentSession)

  const [isShown, setIsShown] = useState(false)
  const [task, setTask] = useState<'automatic' | 'press' | 'countdown'>()
  const [lastTriedId, setLastTriedId] = useState<number>()
  const [priceChange, setPriceChange] = useState<{ episodeId: number; from: number; to: number }>()
  const [ownChoice, setOwnChoice] = useState<boolean>()
  const attempts = useRef(0)
  const isSheetOpen = useRef(false)
  const hasCountdownFailed = useRef(false)

  // The service's last word on the price holds until the playlist brings another.
  const isPriceChanged = priceChange?.episodeId === episode.id && priceChange.from === episode.cost
  const cost = isPriceChanged ? priceChange.to : episode.cost
  const isAutoUnlockChosen = ownChoice ?? storedChoice ?? !uncheckedTest?.autoUnlockUnchecked
  // An episode that has become free meanwhile still has to be unlocked.
  const hasPrice = episode.cost > 0 || priceChange?.episodeId === episode.id
  const isLocked = !episode.protectedStreamUrl && hasPrice && episode.number > 1 && !isUnlocked

  const { seriesId, seriesSlug, seriesTitle, branchId, branchName } = series
  const awaitedEpisode = {
    seriesId,
    seriesSlug,
    seriesTitle,
    branchId,
    branchName,
    episodeId: episode.id,
    episodeNumber: episode.number,
  }
  const payload = { ...awaitedEpisode, cost, autoUnlockNextEpisode: storedChoice }

  const lockedId = useValueAsRef(isLocked ? episode.id : undefined)
  useEffect(
    () => () => {
      lockedId.current = undefined
    },
    [lockedId],
  )
  const patience = {
    attempts,
    track: (event: string, attempt: number) => trackInfo(event, { ...payload, attempt }),
    isStillWanted: () => lockedId.current === episode.id,
  }
  const unlock = {
    ...series,
    episodeId: episode.id,
    episodeNumber: episode.number,
    cost,
    autoUnlocked: false,
    autoUnlockNextEpisode: isAutoUnlockChosen,
    isCountdownUnlocked: false,
    onSuccessfulUnlock,
  }

  async function run(newTask: typeof task, work: () => Promise<GateOutcome>) {
    setTask(newTask)
    const { isSuccess, updatedCost } = await work()
    setTask(undefined)
    if (updatedCost !== undefined) {
      setPriceChange({ episodeId: episode.id, from: episode.cost, to: updatedCost })
    }
    return isSuccess
  }

  const coinsBalance = wallet?.coinsBalance ?? 0
  const step = decideGate({
    isShown,
    isLocked,
    isUnlockRunning: isUnlockRunning || task !== undefined,
    isAutoUnlockOn: storedChoice === true,
    wasTried: lastTriedId === episode.id,
    cost,
    coinsBalance,
  })
  const shownPayload = useRef(payload)
  const take = useEffectEvent(() => {
    if (step === 'show') {
      setIsShown(true)
      // From here on only the viewer changes it.
      setOwnChoice(isAutoUnlockChosen)
    } else if (step === 'hide') {
      setIsShown(false)
      isSheetOpen.current = false
      hasCountdownFailed.current = false
      trackInfo('episode_gate-closed', shownPayload.current)
    } else if (step === 'unlock') {
      setLastTriedId(episode.id)
      const automatic = { ...unlock, autoUnlocked: true, autoUnlockNextEpisode: true }
      void run('automatic', () => unlockWithPatience(automatic, patience))
    }
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same step may be due for another episode
  useEffect(() => take(), [step, episode.id])

  const greet = useEffectEvent(() => {
    attempts.current = 0
    shownPayload.current = payload
    trackInfo('episode_gate-shown', payload)
  })
  // On the way back to an open episode the gate is still shown, but offers nothing.
  const isOffering = isShown && isLocked
  // biome-ignore lint/correctness/useExhaustiveDependencies: another episode or price is another offer
  useEffect(() => {
    if (isOffering) greet()
  }, [isOffering, episode.id, cost])

  useEffect(() => {
    dispatch(setIsEpisodeGateVisible(isShown))
    return () => void dispatch(setIsEpisodeGateVisible(false))
  }, [isShown, dispatch])

  return {
    isShown,
    cost,
    task,
    /** 0 until the service has told what the last unlock left. */
    coinsBalance: isFetching ? 0 : coinsBalance,
    awaitedEpisode,
    isAutoUnlockChosen,

    toggleAutoUnlock() {
      const newValue = !isAutoUnlockChosen
      trackInfo('episode_gate-auto_unlock_radio-toggled', {
        ...payload,
        previousValue: isAutoUnlockChosen,
        newValue,
        coinsBalance: wallet?.coinsBalance,
      })
      setOwnChoice(newValue)
    },

    onSheetOpened() {
      isSheetOpen.current = true
    },

    /** False when the viewer has too little. */
    pressUnlock() {
      if (!wallet) {
        const error = 'attempted to unlock with no wallet data'
        sendErrorToSentry({ name: 'EpisodeGateError', error, context: { extra: payload } })
        alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
        void refetch()
        return true
      }
      const { coinsBalance, bonus } = wallet
      const isAutoUnlockNextEpisode = isAutoUnlockChosen
      const pressed = { ...payload, isAutoUnlockNextEpisode, coinsBalance, bonus }
      trackInfo('episode_gate-unlock_now-pressed', pressed)
      if (wallet.total < cost) {
        hapticError()
        return false
      }
      hapticLightImpact()
      void run('press', () => unlockFromGate(unlock))
      return true
    },

    async endCountdown() {
      if (hasCountdownFailed.current) return
      const isSuccess = await run('countdown', async () => {
        for (let polls = 0; !isSheetOpen.current && polls < MAX_SHEET_POLLS; polls++) await wait(SHEET_POLL)
        if (!patience.isStillWanted()) return { isSuccess: false }
        return unlockWithPatience({ ...unlock, isCountdownUnlocked: true }, patience)
      })
      // With a wrong clock the countdown is hidden, and its end comes again once the clock is right.
      const isClockRight = store.getState().session.isValidDeviceTime
      hasCountdownFailed.current = !isSuccess && isClockRight && patience.isStillWanted()
    },
  }
}
