import { trackInfo } from '@/analytics/trackInfo'
import { alert } from '@/platform/ui/dialogs'
import { i18n } from '@/texts/i18n'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'

interface FailedUnlock {
  cost: number
  /** Nobody is troubled with a lost answer as long as another attempt follows. */
  willTryAgain: boolean
}

/** Tells the viewer what stood in the way of an unlock. */
export function tellFailure(answer: UnlockResult, { cost, willTryAgain }: FailedUnlock) {
  const { result } = answer
  if (result === 'unlock-in-progress' || result === 'invalid-device-time') {
    trackInfo('episode-unlock-ignored', { result })
    return
  }
  // The gate that opens instead is all that they expect.
  if (result === 'insufficient-funds' && answer.isUnwanted) return
  const updatedCost = result === 'failed' ? answer.updatedCost : undefined
  if (willTryAgain || (result === 'failed' && answer.isForNobody)) return
  if (updatedCost === undefined) {
    trackInfo('episode-unlock-error-shown', { result })
    alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'))
  } else if (updatedCost !== 0) {
    // Nobody minds that an episode has become free.
    const prices = { originalCost: cost, updatedCost }
    alert(i18n.t('errors:cost_updated_title'), i18n.t('errors:cost_updated_message', prices))
  }
}
