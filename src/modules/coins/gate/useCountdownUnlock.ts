import { useEffect, useEffectEvent } from 'react'
import { retryQueue, retryWhileUnreachable } from '@/client/retry'
import { wait } from '@/platform/network/wait'
import { isCountdownOver } from '../countdown/isCountdownOver'
import { isTemporary, type UnlockResult } from '../unlock/unlockRemoteEpisode'
import { reportFailedAttempt } from './showUnlockError'

interface CountdownUnlock {
  /** True while the viewer sees the gate. */
  isGateOpen: boolean
  unlock: (retries?: number) => Promise<UnlockResult>
  payload: { seriesId: number; episodeId: number }
}

/** After these, an alert is shown, and the next attempts are less frequent. */
const MAX_QUICK_ATTEMPTS = 3
/** The time before each attempt. Also long enough for the gate to open before the unlock closes it again. */
const RETRY_DELAY_MS = 500
/** The device clock can be ahead, so the service may agree later that the countdown is over. */
const REFUSAL_DELAY_MS = 10_000
const CHECK_INTERVAL_MS = 1000

/** Unlocks the episode when its countdown is over. Never gives up, because the episode is then free. */
export function useCountdownUnlock({ isGateOpen, unlock, payload }: CountdownUnlock) {
  const { seriesId, episodeId } = payload
  // Each attempt sends the current choice for auto-unlock.
  const sendUnlock = useEffectEvent(unlock)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has its own attempts
  useEffect(() => {
    if (!isGateOpen) return
    const attempts = new AbortController()
    const isCancelled = () => attempts.signal.aborted
    let attempt = 0
    // In an outage, quick attempts would fail, too, and their alert would stay on top of the episode when it opens.
    const mayBeQuick = () => attempt <= MAX_QUICK_ATTEMPTS && !retryQueue.isOutage

    async function tryToUnlock() {
      // During an outage, the viewer may have used the countdown on another device.
      if (!isCountdownOver(seriesId)) return 'cancelled'
      attempt += 1
      // The retry queue limits how often the other attempts run. So each of them may only send one request.
      const outcome = await sendUnlock(mayBeQuick() ? undefined : 0)
      if (outcome.result === 'success') return 'success'
      const isQuick = mayBeQuick()
      const willRetry = attempt < MAX_QUICK_ATTEMPTS
      // If the countdown isn't over any more, the gate shows the reason: a new countdown, or a wrong device clock.
      if (isQuick && isCountdownOver(seriesId) && !isCancelled()) {
        reportFailedAttempt(outcome, { payload, attempt, willRetry })
      }
      if (!isTemporary(outcome)) return outcome.result
      return isQuick && willRetry ? 'retry soon' : 'unreachable'
    }

    async function keepTrying() {
      for (;;) {
        await wait(isCountdownOver(seriesId) ? RETRY_DELAY_MS : CHECK_INTERVAL_MS)
        if (isCancelled()) return
        const result = await retryWhileUnreachable(tryToUnlock, isCancelled)
        if (result === 'rejected' || result === 'failed') await wait(REFUSAL_DELAY_MS)
      }
    }
    void keepTrying()
    return () => attempts.abort()
  }, [isGateOpen, seriesId, episodeId])
}
