import { trackInfo } from '@/analytics/trackInfo'
import { alert } from '@/platform/dialogs'
import { wait } from '@/platform/wait'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'
import { type EpisodeUnlock, unlockRemoteEpisode } from '../unlock/unlockRemoteEpisode'

const MAX_ATTEMPTS = 3
const PAUSE_BETWEEN_ATTEMPTS = 500

export interface GateOutcome {
  isSuccess: boolean
  /** The price is another one now. */
  updatedCost?: number
  /** The service has decided nothing, or nobody knows what. */
  mayTryAgain?: boolean
}

/** Unlocks once, and tells the viewer what stood in the way. */
export async function unlockFromGate(
  unlock: EpisodeUnlock,
  { willTryAgain = false } = {},
): Promise<GateOutcome> {
  const answer = await unlockRemoteEpisode(unlock)
  const { result } = answer
  if (result === 'success') return { isSuccess: true }

  const { updatedCost, isAnswerLost = false } = result === 'failed' ? answer : {}
  if (updatedCost !== undefined) {
    const prices = { originalCost: unlock.cost, updatedCost }
    // Nobody minds that an episode has become free.
    if (updatedCost !== 0)
      alert(i18n.t('errors:cost_updated_title'), i18n.t('errors:cost_updated_message', prices))
    return { isSuccess: false, updatedCost }
  }
  if (result === 'unlock-in-progress' || result === 'invalid-device-time') {
    trackInfo('episode-unlock-ignored', { result })
    return { isSuccess: false, mayTryAgain: result === 'unlock-in-progress' }
  }
  if (!isAnswerLost || !willTryAgain) {
    trackInfo('episode-unlock-error-shown', { result })
    alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
  }
  return { isSuccess: false, mayTryAgain: isAnswerLost }
}

interface Patience {
  /** Failures since the gate was last shown. */
  attempts: { current: number }
  /** Tells of each failure. */
  track: (event: string, attempt: number) => void
  /** Asked before each further attempt: the viewer may have moved on. */
  isStillWanted: () => boolean
}

/** Tries again while answers get lost. Whatever the service answers is final. */
export async function unlockWithPatience(
  unlock: EpisodeUnlock,
  { attempts, track, isStillWanted }: Patience,
) {
  for (;;) {
    const outcome = await unlockFromGate(unlock, { willTryAgain: attempts.current + 1 < MAX_ATTEMPTS })
    if (outcome.isSuccess) return outcome
    attempts.current += 1
    if (!outcome.mayTryAgain || attempts.current >= MAX_ATTEMPTS) {
      track('debug_qnv_episode_gate-unlock_failed', attempts.current)
      return outcome
    }
    track('debug_qnv_episode_gate-unlock_retry', attempts.current)
    await wait(PAUSE_BETWEEN_ATTEMPTS)
    // The viewer, too, may have unlocked it meanwhile.
    if (unlock.episodeId in store.getState().playlist.episodesUnlockedInCurrentSession)
      return { isSuccess: true }
    if (!isStillWanted()) return outcome
  }
}
