import { useEffect, useEffectEvent } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { retryQueue, retryWhileUnreachable } from '@/client/retry'
import { wait } from '@/platform/network/wait'
import { isCountdownOver } from '../countdown/isCountdownOver'
import { isTemporary, type UnlockCause, type UnlockResult } from '../unlock/unlockRemoteEpisode'
import { showUnlockError } from './showUnlockError'

interface UnlockWithoutPress {
  /** True while auto-unlock should pay for the episode. */
  isAutoUnlockDue: boolean
  /** True while the viewer sees the gate. */
  isGateOpen: boolean
  payload: { seriesId: number; episodeId: number; cost: number }
  unlock: (cause: UnlockCause) => Promise<UnlockResult>
  /** Called when auto-unlock has failed. */
  onGiveUp: () => void
}

/** After this number of attempts, an alert is shown. */
const MAX_ATTEMPTS = 3
/** Also long enough for the gate to open, before the unlock after a countdown closes it again. */
const RETRY_DELAY_MS = 500
const COUNTDOWN_CHECK_MS = 1000
/** The device clock can be ahead, so the service may agree later that the countdown is over. */
const REFUSAL_DELAY_MS = 10_000

/** Unlocks the episode automatically, or for free after a countdown. */
export function useUnlockWithoutPress({
  isAutoUnlockDue,
  isGateOpen,
  payload,
  unlock,
  onGiveUp,
}: UnlockWithoutPress) {
  const { seriesId, episodeId } = payload
  // Each attempt sends the current price and choice.
  const sendUnlock = useEffectEvent(unlock)
  const giveUp = useEffectEvent(onGiveUp)
  const reportFailure = useEffectEvent((outcome: UnlockResult, attempt: number, willRetry: boolean) => {
    trackInfo(`debug_qnv_episode_gate-unlock_${willRetry ? 'retry' : 'failed'}`, { ...payload, attempt })
    showUnlockError(outcome, { cost: payload.cost, willRetry })
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has its own attempts
  useEffect(() => {
    if (!isAutoUnlockDue) return
    const attempts = new AbortController()
    async function payForEpisode() {
      for (let attempt = 1; !attempts.signal.aborted; attempt++) {
        const outcome = await sendUnlock('auto-unlock')
        if (attempts.signal.aborted || outcome.result === 'success') return
        const willRetry = isTemporary(outcome) && attempt < MAX_ATTEMPTS
        reportFailure(outcome, attempt, willRetry)
        if (!willRetry) return giveUp()
        await wait(RETRY_DELAY_MS)
      }
    }
    void payForEpisode()
    return () => attempts.abort()
  }, [isAutoUnlockDue, episodeId])

  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has its own attempts
  useEffect(() => {
    if (!isGateOpen) return
    const attempts = new AbortController()
    const isCancelled = () => attempts.signal.aborted
    let attempt = 0
    async function tryToUnlock() {
      if (isCancelled()) return 'cancelled'
      const outcome = await sendUnlock('countdown')
      if (isCancelled() || outcome.result === 'success') return 'done'
      attempt += 1
      const willRetrySoon = attempt < MAX_ATTEMPTS
      // In an outage, an alert would stay on top of the episode when it opens. If the countdown isn't over any more, the
      // gate shows the reason: a new countdown, or a wrong device clock.
      if (attempt <= MAX_ATTEMPTS && !retryQueue.isOutage && isCountdownOver(seriesId))
        reportFailure(outcome, attempt, willRetrySoon)
      if (outcome.result === 'invalid-device-time') return 'clock is wrong'
      if (!isTemporary(outcome)) return 'refused'
      return willRetrySoon && !retryQueue.isOutage ? 'retry soon' : 'unreachable'
    }
    /** Never gives up, because the episode is free. */
    async function unlockAfterCountdown() {
      while (!isCancelled()) {
        const isOver = isCountdownOver(seriesId)
        await wait(isOver ? RETRY_DELAY_MS : COUNTDOWN_CHECK_MS)
        if (!isOver) continue
        const result = await retryWhileUnreachable(tryToUnlock, isCancelled)
        if (result === 'refused') await wait(REFUSAL_DELAY_MS)
      }
    }
    void unlockAfterCountdown()
    return () => attempts.abort()
  }, [isGateOpen, seriesId, episodeId])
}
