import { useEffect, useEffectEvent } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { retryQueue, retryWhileUnreachable } from '@/client/retry'
import { wait } from '@/platform/network/wait'
import { isTemporary, type UnlockCause, type UnlockResult } from '../unlock/unlockRemoteEpisode'
import { showUnlockError } from './showUnlockError'

interface UnlockWithoutPress {
  /** The attempts end when this changes. */
  cause: UnlockCause | undefined
  payload: { episodeId: number; cost: number }
  unlock: (cause: UnlockCause) => Promise<UnlockResult>
  /** Called when auto-unlock has failed. After a countdown, the attempts continue, because the episode is free. */
  onGiveUp: () => void
}

/** After this number of attempts, an alert is shown. */
const MAX_ATTEMPTS = 3
const RETRY_DELAY_MS = 500
/** The unlock after a countdown closes the sheet, so the app waits until the sheet has opened. */
const SHEET_OPENING_MS = 500

/** Unlocks the episode automatically or after a countdown, and repeats attempts that may succeed later. */
export function useUnlockWithoutPress({ cause, payload, unlock, onGiveUp }: UnlockWithoutPress) {
  /** Sends the current price and choice. Returns true if another attempt is needed. */
  const tryToUnlock = useEffectEvent(async (attempt: number, signal: AbortSignal) => {
    if (signal.aborted || !cause || cause === 'press') return false
    const outcome = await unlock(cause)
    if (signal.aborted || outcome.result === 'success') return false
    const isAutomatic = cause === 'auto-unlock'
    const isLast = attempt === MAX_ATTEMPTS || (isAutomatic && !isTemporary(outcome))
    if (attempt <= MAX_ATTEMPTS) {
      trackInfo(`debug_qnv_episode_gate-unlock_${isLast ? 'failed' : 'retry'}`, { ...payload, attempt })
      showUnlockError(outcome, { cost: payload.cost, willRetry: !isLast })
    }
    if (!isLast || !isAutomatic) return true
    onGiveUp()
    return false
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode has its own attempts
  useEffect(() => {
    const attempts = new AbortController()
    const { signal } = attempts
    async function keepTrying() {
      if (cause === 'countdown') await wait(SHEET_OPENING_MS)
      // In an outage, quick attempts would fail, too, and their alert would stay on top of the episode when it opens.
      const quickAttempts = cause === 'countdown' && retryQueue.isOutage ? 0 : MAX_ATTEMPTS
      for (let attempt = 1; attempt <= quickAttempts; attempt++) {
        if (!(await tryToUnlock(attempt, signal))) return
        await wait(RETRY_DELAY_MS)
      }
      const tryAgain = async () => ((await tryToUnlock(MAX_ATTEMPTS + 1, signal)) ? 'unreachable' : 'done')
      await retryWhileUnreachable(tryAgain, () => signal.aborted)
    }
    void keepTrying()
    return () => attempts.abort()
  }, [cause, payload.episodeId])
}
