import { trackInfo } from '@/analytics/trackInfo'
import { isTemporaryFailure } from '@/client/retry'
import { refreshViewer } from '@/client/viewerChange'
import { updateAutoUnlock, updateCountdownExpiresAt } from '@/state/slices/seriesProgressSlice'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { invalidateWalletQuery } from '../wallet/useWallet'
import { reloadPlaylist } from './playlistCache'
import type { UnlockResponse } from './requestUnlockRemoteEpisode'
import type { SentUnlock, UnlockResult } from './unlockRemoteEpisode'

/** Updates the data that a refused unlock has shown to be outdated. */
export function handleRefusal(
  unlock: SentUnlock,
  userId: string,
  response: Exclude<UnlockResponse, { status: 200 }>,
): UnlockResult {
  const { seriesId, autoUnlocked, isCountdownUnlocked } = unlock
  const { status, body } = response
  const trackRejection = (reason?: string) => trackInfo('unlock_episode-rejected', { reason, ...unlock })

  switch (status) {
    case 402:
      trackRejection(body?.reason)
      // The app has offered an episode that the viewer can't unlock, so all cached data may be outdated.
      refreshViewer()
      return { result: 'failed' }

    case 403: {
      if (autoUnlocked && body.isAutoUnlockOff === true) {
        store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: false }))
        return { result: 'insufficient-funds', isAutoUnlockOff: true }
      }
      const isPaidAutomatically = autoUnlocked && !isCountdownUnlocked
      if (body.invalidDeviceTime && !isPaidAutomatically) {
        store.dispatch(setIsValidDeviceTime(false))
        return { result: 'invalid-device-time' }
      }
      invalidateWalletQuery({ userId })
      if (isPaidAutomatically) return { result: 'insufficient-funds' }
      trackRejection(body.reason)
      // The gate then asks the service for the countdown that the viewer really has.
      if (isCountdownUnlocked)
        store.dispatch(updateCountdownExpiresAt({ seriesId, countdownExpiresAt: null }))
      return { result: 'rejected' }
    }

    case 412:
      reloadPlaylist({ userId, seriesId })
      return { result: 'failed', updatedCost: body.updatedCost, originalCost: unlock.cost }

    default:
      trackInfo('unlock_episode-response_error', { trackMetadata: unlock, response })
      reloadPlaylist({ userId, seriesId })
      return { result: 'failed', isTemporary: isTemporaryFailure({ status }) }
  }
}
