import { trackInfo } from '@/analytics/trackInfo'
import { alert } from '@/platform/ui/dialogs'
import { i18n } from '@/texts/i18n'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'

/** Shows an alert for a failed unlock. Some failures don't need one, or not before the last retry. */
export function showUnlockError(outcome: UnlockResult, willRetry = false) {
  const { result, originalCost, updatedCost } = outcome
  if (result === 'unlock-in-progress' || result === 'invalid-device-time') {
    trackInfo('episode-unlock-ignored', { result })
    return
  }
  // If auto-unlock was turned off on another device, this is no error: the viewer can still unlock the episode themselves.
  if (willRetry || outcome.isAutoUnlockOff || outcome.hasViewerChanged) return
  if (updatedCost === undefined) {
    trackInfo('episode-unlock-error-shown', { result })
    alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
  } else if (updatedCost !== 0) {
    // A new price of 0 needs no alert, because the episode has become free.
    const prices = { originalCost, updatedCost }
    alert(i18n.t('errors:cost_updated_title'), i18n.t('errors:cost_updated_message', prices))
  }
}

interface FailedAttempt {
  payload: object
  /** Starts at 1. */
  attempt: number
  willRetry: boolean
}

/** Reports that the episode could not be unlocked without a press. */
export function reportFailedAttempt(outcome: UnlockResult, { payload, attempt, willRetry }: FailedAttempt) {
  trackInfo(`debug_qnv_episode_gate-unlock_${willRetry ? 'retry' : 'failed'}`, { ...payload, attempt })
  showUnlockError(outcome, willRetry)
}
