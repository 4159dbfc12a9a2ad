import { describeEpisode } from '@/analytics/describeEpisode'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { ViewerChangedError } from '@/client/contractClient'
import { playlistQuery } from '@/client/playlistQuery'
import { saveQueryCache } from '@/client/queryCachePersistence'
import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import { refreshViewer } from '@/client/viewerChange'
import type { PlayerSeries } from '@/contract/records/playlist'
import type { UnlockEpisodeResponse } from '@/contract/records/unlock'
import { addEpisodeUnlockedInCurrentSession, setEpisodeIdBeingUnlocked } from '@/state/slices/playlistSlice'
import { updateAutoUnlock, updateCountdownExpiresAt } from '@/state/slices/seriesProgressSlice'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'
import { isCountdownOver } from '../countdown/isCountdownOver'
import { getOverriddenVariant } from '../overriddenVariant'
import { judgeRefusal, type RefusalCommand, type UnlockResponse } from './judgeRefusal'
import { resetSeriesPlaylistQuery, unlockInCache } from './playlistCache'
import { requestUnlockRemoteEpisode } from './requestUnlockRemoteEpisode'

export type UnlockCause = 'press' | 'auto-unlock' | 'countdown'

export interface EpisodeUnlock extends PlayerSeries {
  episodeId: number
  episodeNumber: number
  /** The price that the viewer saw. */
  cost: number
  /** What unlocks the episode. A countdown never spends coins. */
  cause: UnlockCause
  /** True if the following episodes should be unlocked automatically. */
  autoUnlockNextEpisode: boolean
  onSuccessfulUnlock?: () => void
}

type SentUnlock = EpisodeUnlock & { autoUnlocked: boolean; isCountdownUnlocked: boolean }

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
      /** True if the same request may succeed later. If it got no response, it may even have succeeded. */
      isTemporary?: boolean
      /** True if another viewer has signed in during the request. */
      hasViewerChanged?: boolean
    }

/** True if the same unlock may succeed when it is repeated, also because another one was running. */
export const isTemporary = (outcome: UnlockResult) =>
  outcome.result === 'unlock-in-progress' || (outcome.result === 'failed' && outcome.isTemporary === true)

export const invalidateWalletQuery = ({ userId }: { userId: string }) =>
  void queryClient.invalidateQueries(queryKeys.wallet.get(userId))

/** Unlocks an episode, unless another unlock is running. Never rejects. */
export async function unlockRemoteEpisode(unlock: EpisodeUnlock): Promise<UnlockResult> {
  const { playlist, user } = store.getState()
  if (playlist.episodeIdBeingUnlocked !== undefined) return { result: 'unlock-in-progress' }
  store.dispatch(setEpisodeIdBeingUnlocked(unlock.episodeId))
  try {
    const autoUnlocked = unlock.cause === 'auto-unlock'
    const isCountdownUnlocked = unlock.cause === 'countdown' || isCountdownOver(unlock.seriesId)
    const outcome = await sendUnlock({ ...unlock, autoUnlocked, isCountdownUnlocked }, user.userId)
    // Store the unlocked episode immediately. Otherwise, if the app is closed now, its next launch would show the paid
    // episode as locked.
    if (outcome.result === 'success') saveQueryCache()
    return outcome
  } finally {
    // Don't reset the id if another viewer has signed in: it may belong to an unlock that they have started.
    if (store.getState().user.userId === user.userId) store.dispatch(setEpisodeIdBeingUnlocked(undefined))
  }
}

async function sendUnlock(unlock: SentUnlock, userId: string): Promise<UnlockResult> {
  const { seriesId } = unlock
  const payload = describeUnlock(unlock)
  const resetPlaylist = () => {
    // After an earlier failure, the playlist is already being requested. Another request would add to an outage.
    const isCached = queryClient.getQueryData(playlistQuery({ userId, seriesId }).queryKey) !== undefined
    if (isCached) resetSeriesPlaylistQuery({ userId, seriesId })
  }

  let response: UnlockResponse | undefined
  try {
    trackInfo('unlock_episode-started', payload)
    response = await requestUnlock(unlock, userId)
    const { status, body } = response
    trackInfo('unlock_episode-response_status', { ...payload, status })
    if (status === 200) {
      await applyUnlock(unlock, userId, body)
      return { result: 'success' }
    }

    // Only responses with status 402 or 403 have a reason.
    const { reason } = (body ?? {}) as UnlockEpisodeResponse[402]
    const execute: Record<RefusalCommand, () => void> = {
      'track rejection': () => trackInfo('unlock_episode-rejected', { reason, ...payload }),
      'track unexpected response': () =>
        trackInfo('unlock_episode-response_error', { trackMetadata: payload, response }),
      'reset playlist': resetPlaylist,
      'refresh viewer': refreshViewer,
      'turn auto-unlock off': () => store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: false })),
      'mark clock as wrong': () => store.dispatch(setIsValidDeviceTime(false)),
      'refetch balance and countdown': () => {
        invalidateWalletQuery({ userId })
        // The gate then asks the service for the countdown that the viewer really has.
        if (unlock.isCountdownUnlocked)
          store.dispatch(updateCountdownExpiresAt({ seriesId, countdownExpiresAt: null }))
      },
    }
    const [outcome, ...commands] = judgeRefusal(response, unlock)
    for (const command of commands) execute[command]()
    return outcome
  } catch (error) {
    if (error instanceof ViewerChangedError) return { result: 'failed', hasViewerChanged: true }
    trackInfo('unlock_episode-error', payload)
    reportError(unlock, error)
    resetPlaylist()
    return { result: 'failed', isTemporary: response === undefined }
  }
}

/** Updates the cached playlist, the balance and the progress after the service has unlocked the episode. */
async function applyUnlock(unlock: SentUnlock, userId: string, response: UnlockEpisodeResponse[200]) {
  const { seriesId, episodeId } = unlock
  store.dispatch(addEpisodeUnlockedInCurrentSession(episodeId))
  const { id: responseBranchId, name: responseBranchName } = response.branchData
  const payload = { ...describeUnlock(unlock), responseBranchId, responseBranchName }
  trackInfo('unlock_episode-success', payload)
  const hasBranchChanged = responseBranchId !== unlock.branchId
  // A countdown that was used must not make the next unlock free as well.
  if (unlock.isCountdownUnlocked || !hasBranchChanged) {
    store.dispatch(updateCountdownExpiresAt({ seriesId, countdownExpiresAt: null }))
  }
  if (hasBranchChanged) {
    trackInfo('unlock_episode-success_branch-migrated', payload)
    invalidateWalletQuery({ userId })
    resetSeriesPlaylistQuery({ userId, seriesId })
    return
  }
  unlock.onSuccessfulUnlock?.()
  if (!(await unlockInCache({ userId, seriesId }, episodeId, response))) {
    reportError(unlock, 'Failed to update local cache - local cache was empty')
    resetSeriesPlaylistQuery({ userId, seriesId })
  }
  invalidateWalletQuery({ userId })
  store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: unlock.autoUnlockNextEpisode }))
  trackInfo('unlock_episode-updated_local_cache', payload)
}

function requestUnlock(unlock: SentUnlock, viewerId: string) {
  const { seriesId, episodeId, branchId, branchName, episodeNumber, cost } = unlock
  const { autoUnlocked, autoUnlockNextEpisode, isCountdownUnlocked } = unlock
  return requestUnlockRemoteEpisode({
    params: { seriesId, episodeId },
    body: () => ({
      branchId,
      branchName,
      episodeNumber,
      cost,
      autoUnlocked,
      autoUnlockNextEpisode,
      isCountdownUnlocked: isCountdownUnlocked || isCountdownOver(seriesId),
      deviceUnixTime: Date.now(),
      userTimezoneOffset: getCurrentTimezoneOffset(),
      overrideTestWaitTimerMetadataVariant: getOverriddenVariant('testWaitTimerMetadata'),
      overrideTestPricingVariant: getOverriddenVariant('testEpisodePricing'),
    }),
    retries: MAX_RETRIES,
    viewerId,
  })
}

const describeUnlock = (unlock: SentUnlock) => ({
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
