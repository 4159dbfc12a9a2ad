import { trackInfo } from '@/analytics/trackInfo'
import { alert } from '@/platform/ui/dialogs'
import { i18n } from '@/texts/i18n'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'

interface FailedUnlock {
  cost: number
  /** No alert is shown before the last attempt. */
  willRetry: boolean
}

/** Shows an alert for a failed unlock, if the viewer needs to know. */
export function showUnlockError(outcome: UnlockResult, { cost, willRetry }: FailedUnlock) {
  const { result } = outcome
  if (result === 'unlock-in-progress' || result === 'invalid-device-time') {
    trackInfo('episode-unlock-ignored', { result })
    return
  }
  // Auto-unlock is off, so the gate opens instead. That needs no explanation.
  if (result === 'insufficient-funds' && outcome.isAutoUnlockOff) return
  const updatedCost = result === 'failed' ? outcome.updatedCost : undefined
  if (willRetry || (result === 'failed' && outcome.hasViewerChanged)) return
  if (updatedCost === undefined) {
    trackInfo('episode-unlock-error-shown', { result })
    alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
  } else if (updatedCost !== 0) {
    // If the episode has become free, no alert is needed.
    const prices = { originalCost: cost, updatedCost }
    alert(i18n.t('errors:cost_updated_title'), i18n.t('errors:cost_updated_message', prices))
  }
}
