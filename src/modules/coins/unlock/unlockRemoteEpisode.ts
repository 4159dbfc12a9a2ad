import { describeEpisode } from '@/analytics/describeEpisode'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { ViewerChangedError } from '@/client/contractClient'
import { saveQueryCache } from '@/client/queryCachePersistence'
import type { PlayerSeries } from '@/contract/records/playlist'
import type { UnlockEpisodeResponse } from '@/contract/records/unlock'
import { addEpisodeUnlockedInCurrentSession, setEpisodeIdBeingUnlocked } from '@/state/slices/playlistSlice'
import {
  selectAutoUnlockChoice,
  updateAutoUnlock,
  updateCountdownExpiresAt,
} from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { isCountdownOver } from '../countdown/isCountdownOver'
import { invalidateWalletQuery } from '../wallet/useWallet'
import { handleRefusal } from './handleRefusal'
import { reloadPlaylist, resetSeriesPlaylistQuery, unlockInCache } from './playlistCache'
import { requestUnlockRemoteEpisode, type UnlockResponse } from './requestUnlockRemoteEpisode'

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
  /** How often a request that got no response is repeated. By default, three times. */
  retries?: number
  onSuccessfulUnlock?: () => void
}

export interface UnlockResult {
  result:
    | 'success'
    | 'unlock-in-progress'
    | 'invalid-device-time'
    /** Auto-unlock can't pay for the episode. */
    | 'insufficient-funds'
    | 'rejected'
    | 'failed'
  /** The new price, if it has changed. */
  updatedCost?: number
  /** The old price, which the service has refused. */
  originalCost?: number
  /** True if the same request may succeed later. If it got no response, it may even have succeeded. */
  isTemporary?: boolean
  /** True if the viewer has turned auto-unlock off on another device. */
  isAutoUnlockOff?: boolean
  /** True if another viewer has signed in during the request. */
  hasViewerChanged?: boolean
}

/** True if the same unlock may succeed later. Also true if it wasn't sent because another one was running. */
export const isTemporary = (outcome: UnlockResult) =>
  outcome.result === 'unlock-in-progress' || outcome.isTemporary === true

/** Unlocks an episode, unless another unlock is running. Never rejects. */
export async function unlockRemoteEpisode(unlock: EpisodeUnlock): Promise<UnlockResult> {
  const { playlist, user } = store.getState()
  const { userId } = user
  if (playlist.episodeIdBeingUnlocked !== undefined) return { result: 'unlock-in-progress' }
  const sent = describeUnlock(unlock)
  store.dispatch(setEpisodeIdBeingUnlocked(unlock.episodeId))

  let response: UnlockResponse | undefined
  try {
    trackInfo('unlock_episode-started', sent)
    response = await requestUnlockRemoteEpisode(sent, userId, unlock.retries)
    trackInfo('unlock_episode-response_status', { ...sent, status: response.status })
    if (response.status !== 200) return handleRefusal(sent, userId, response)
    await applyUnlock(sent, userId, response.body, unlock.onSuccessfulUnlock)
    // Store the unlocked episode immediately. Otherwise, if the app is closed now, its next launch would show the paid
    // episode as locked.
    saveQueryCache()
    return { result: 'success' }
  } catch (error) {
    if (error instanceof ViewerChangedError) return { result: 'failed', hasViewerChanged: true }
    trackInfo('unlock_episode-error', sent)
    reportError(sent, error)
    reloadPlaylist({ userId, seriesId: unlock.seriesId })
    // The service has unlocked the episode, so the reloaded playlist contains its stream.
    if (response?.status === 200) return { result: 'success' }
    return { result: 'failed', isTemporary: response === undefined }
  } finally {
    // Don't reset the id if another viewer has signed in: it may belong to an unlock that they have started.
    if (store.getState().user.userId === userId) store.dispatch(setEpisodeIdBeingUnlocked(undefined))
  }
}

/** The properties of an unlock in its request and in all of its analytics events. */
export type SentUnlock = ReturnType<typeof describeUnlock>

const describeUnlock = (unlock: EpisodeUnlock) => ({
  ...describeEpisode(unlock, { id: unlock.episodeId, number: unlock.episodeNumber }),
  cost: unlock.cost,
  autoUnlocked: unlock.cause === 'auto-unlock',
  isCountdownUnlocked: unlock.cause === 'countdown' || isCountdownOver(unlock.seriesId),
  autoUnlockNextEpisode: unlock.autoUnlockNextEpisode,
  metadataTestVariantId: unlock.metadataTestVariantId,
  metadataTestVariantName: unlock.metadataTestVariantName,
})

/** Updates the cached playlist, the balance and the progress after the service has unlocked the episode. */
async function applyUnlock(
  unlock: SentUnlock,
  userId: string,
  response: UnlockEpisodeResponse[200],
  onSuccessfulUnlock?: () => void,
) {
  const { seriesId, episodeId, isCountdownUnlocked, autoUnlockNextEpisode } = unlock
  store.dispatch(addEpisodeUnlockedInCurrentSession(episodeId))
  const { id: responseBranchId, name: responseBranchName } = response.branchData
  const payload = { ...unlock, responseBranchId, responseBranchName }
  trackInfo('unlock_episode-success', payload)
  invalidateWalletQuery({ userId })
  const hasBranchChanged = responseBranchId !== unlock.branchId
  // A countdown that was used must not make the next unlock free as well.
  if (isCountdownUnlocked || !hasBranchChanged) {
    store.dispatch(updateCountdownExpiresAt({ seriesId, countdownExpiresAt: null }))
  }
  if (hasBranchChanged) {
    trackInfo('unlock_episode-success_branch-migrated', payload)
    resetSeriesPlaylistQuery({ userId, seriesId })
    return
  }
  // If the viewer has changed their choice during the request, the new one counts.
  const choice = selectAutoUnlockChoice(store.getState(), seriesId) ?? autoUnlockNextEpisode
  if (choice === autoUnlockNextEpisode) store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: choice }))
  onSuccessfulUnlock?.()
  if (!(await unlockInCache({ userId, seriesId }, episodeId, response))) {
    reportError(unlock, 'Failed to update local cache - local cache was empty')
    resetSeriesPlaylistQuery({ userId, seriesId })
  }
  trackInfo('unlock_episode-updated_local_cache', payload)
}

function reportError({ seriesId, episodeId }: SentUnlock, error: unknown) {
  sendErrorToSentry({ name: 'UnlockRemoteEpisodeError', error, context: { extra: { seriesId, episodeId } } })
}
