import { describeEpisode } from '@/analytics/describeEpisode'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { ViewerChangedError } from '@/client/contractClient'
import { saveQueryCache } from '@/client/queryCachePersistence'
import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import { refreshViewer } from '@/client/viewerChange'
import type { PlayerSeries } from '@/contract/records/playlist'
import { addEpisodeUnlockedInCurrentSession, setEpisodeIdBeingUnlocked } from '@/state/slices/playlistSlice'
import { updateAutoUnlock, updateCountdownExpiresAt } from '@/state/slices/seriesProgressSlice'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'
import { getOverriddenVariant } from '../overriddenVariant'
import { resetSeriesPlaylistQuery, unlockInCache } from './playlistCache'
import { requestUnlockRemoteEpisode } from './requestUnlockRemoteEpisode'

export interface EpisodeUnlock extends PlayerSeries {
  episodeId: number
  episodeNumber: number
  /** The price that the viewer saw. */
  cost: number
  /** True if auto-unlock started the unlock, not a press or a countdown. */
  autoUnlocked: boolean
  /** True if the following episodes should be unlocked automatically. */
  autoUnlockNextEpisode: boolean
  isCountdownUnlocked: boolean
  onSuccessfulUnlock?: () => void
}

const MAX_RETRIES = 3

export type UnlockResult =
  | { result: 'success' | 'unlock-in-progress' | 'invalid-device-time' | 'rejected' }
  | {
      result: 'insufficient-funds'
      /** True if the viewer has turned auto-unlock off on another device. */
      isAutoUnlockOff?: boolean
    }
  | {
      result: 'failed'
      /** The new price, if it has changed. */
      updatedCost?: number
      /** True if the request got no response. The service may have unlocked the episode anyway. */
      hasNoResponse?: boolean
      /** True if another viewer has signed in during the request. */
      hasViewerChanged?: boolean
    }

export const invalidateWalletQuery = ({ userId }: { userId: string }) =>
  void queryClient.invalidateQueries(queryKeys.wallet.get(userId))

/**
 * Unlocks an episode, so that it can be played. Only one unlock runs at a time: a call during another one returns
 * "unlock-in-progress". Never rejects.
 */
export async function unlockRemoteEpisode(unlock: EpisodeUnlock): Promise<UnlockResult> {
  const { playlist, user } = store.getState()
  if (playlist.episodeIdBeingUnlocked !== undefined) return { result: 'unlock-in-progress' }
  store.dispatch(setEpisodeIdBeingUnlocked(unlock.episodeId))
  try {
    const outcome = await sendUnlock(unlock, user.userId)
    // Store the unlocked episode immediately. Otherwise, if the app is closed now, its next launch would show the paid
    // episode as locked.
    if (outcome.result === 'success') saveQueryCache()
    return outcome
  } finally {
    // Don't reset the id if another viewer has signed in: it may belong to an unlock that they have started.
    if (store.getState().user.userId === user.userId) store.dispatch(setEpisodeIdBeingUnlocked(undefined))
  }
}

async function sendUnlock(unlock: EpisodeUnlock, userId: string): Promise<UnlockResult> {
  const { seriesId, episodeId } = unlock
  const payload = describeUnlock(unlock)
  const resetPlaylist = () => resetSeriesPlaylistQuery({ userId, seriesId })

  let response: Awaited<ReturnType<typeof requestUnlock>> | undefined
  try {
    trackInfo('unlock_episode-started', payload)
    response = await requestUnlock(unlock, userId)
    const { status, body } = response
    trackInfo('unlock_episode-response_status', { ...payload, status })

    switch (status) {
      case 200: {
        store.dispatch(addEpisodeUnlockedInCurrentSession(episodeId))
        const { id: responseBranchId, name: responseBranchName } = body.branchData
        const successPayload = { ...payload, responseBranchId, responseBranchName }
        trackInfo('unlock_episode-success', successPayload)
        if (responseBranchId !== unlock.branchId) {
          trackInfo('unlock_episode-success_branch-migrated', successPayload)
          invalidateWalletQuery({ userId })
          resetPlaylist()
          return { result: 'success' }
        }
        unlock.onSuccessfulUnlock?.()
        if (!(await unlockInCache({ userId, seriesId }, episodeId, body))) {
          reportError(unlock, 'Failed to update local cache - local cache was empty')
          resetPlaylist()
        }
        invalidateWalletQuery({ userId })
        store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: unlock.autoUnlockNextEpisode }))
        store.dispatch(updateCountdownExpiresAt({ seriesId, countdownExpiresAt: null }))
        trackInfo('unlock_episode-updated_local_cache', successPayload)
        return { result: 'success' }
      }
      case 412:
        resetPlaylist()
        return { result: 'failed', updatedCost: body.updatedCost }
      case 403:
        if (unlock.autoUnlocked) {
          const isAutoUnlockOff = body.isAutoUnlockOff === true
          if (isAutoUnlockOff) store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: false }))
          return { result: 'insufficient-funds', isAutoUnlockOff }
        }
        if (body.invalidDeviceTime) {
          store.dispatch(setIsValidDeviceTime(false))
          return { result: 'invalid-device-time' }
        }
        trackInfo('unlock_episode-rejected', { reason: body.reason, ...payload })
        return { result: 'rejected' }
      case 402:
        // The app has offered an episode that the viewer can't unlock, so its cached data is outdated.
        trackInfo('unlock_episode-rejected', { reason: body.reason, ...payload })
        void refreshViewer()
        return { result: 'failed' }
      default:
        trackInfo('unlock_episode-response_error', { trackMetadata: payload, response })
    }
    resetPlaylist()
    return { result: 'failed' }
  } catch (error) {
    if (error instanceof ViewerChangedError) return { result: 'failed', hasViewerChanged: true }
    trackInfo('unlock_episode-error', payload)
    reportError(unlock, error)
    resetPlaylist()
    return { result: 'failed', hasNoResponse: response === undefined }
  }
}

function requestUnlock(unlock: EpisodeUnlock, viewerId: string) {
  const { seriesId, episodeId, branchId, branchName, episodeNumber, cost } = unlock
  const { autoUnlocked, autoUnlockNextEpisode, isCountdownUnlocked } = unlock
  return requestUnlockRemoteEpisode({
    params: { seriesId, episodeId },
    body: {
      branchId,
      branchName,
      episodeNumber,
      cost,
      autoUnlocked,
      autoUnlockNextEpisode,
      isCountdownUnlocked,
      deviceUnixTime: Date.now(),
      userTimezoneOffset: getCurrentTimezoneOffset(),
      overrideTestWaitTimerMetadataVariant: getOverriddenVariant('testWaitTimerMetadata'),
      overrideTestPricingVariant: getOverriddenVariant('testEpisodePricing'),
    },
    retries: MAX_RETRIES,
    viewerId,
  })
}

const describeUnlock = (unlock: EpisodeUnlock) => ({
  ...describeEpisode(unlock, { id: unlock.episodeId, number: unlock.episodeNumber }),
  cost: unlock.cost,
  autoUnlocked: unlock.autoUnlocked,
  isCountdownUnlocked: unlock.isCountdownUnlocked,
  autoUnlockNextEpisode: unlock.autoUnlockNextEpisode,
  metadataTestVariantId: unlock.metadataTestVariantId,
  metadataTestVariantName: unlock.metadataTestVariantName,
})

function reportError({ seriesId, episodeId }: EpisodeUnlock, error: unknown) {
  sendErrorToSentry({ name: 'UnlockRemoteEpisodeError', error, context: { extra: { seriesId, episodeId } } })
}
