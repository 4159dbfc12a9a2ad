import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { ServiceResponse } from '@/client/serviceResponse'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { type RootState, store } from '@/state/store'
import { mergeProgress, skipMerge } from './exchange'

export interface ProgressResponse {
  stateAtRequest: RootState
  /** Undefined if the service doesn't support this field. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
}

const playlistKeyOf = (userId: string, seriesId: number) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey,
  exact: true,
})

const canPlay = ({ playlistItems }: SeriesPlaylist, episodeId: number) =>
  playlistItems.some(({ data }) => data.id === episodeId && !isLocked(data))

/** Merges the progress in all series. Keeps the device's progress if the response contains none. */
function mergeAll({ stateAtRequest, seriesInProgress }: ProgressResponse) {
  const { session, seriesProgress } = store.getState()
  if (!seriesInProgress) {
    const kept = Object.entries(seriesProgress).map(([seriesId, device]) => [seriesId, skipMerge(device)])
    return Object.fromEntries(kept) as typeof seriesProgress
  }
  const merged: Record<string, SeriesProgress> = {}
  for (const seriesId of Object.keys({ ...seriesProgress, ...seriesInProgress })) {
    const device = seriesProgress[seriesId]
    const deviceAtRequest = stateAtRequest.seriesProgress[seriesId]
    // The device has sent a report since the request, so the response may be older than that.
    const isOutdated = session.progressStatus === 'current' && device?.known !== deviceAtRequest?.known
    const service = seriesInProgress[seriesId]
    const progress = isOutdated ? device : mergeProgress({ device, deviceAtRequest, service })
    if (progress) merged[seriesId] = progress
  }
  return merged
}

/** Refetches or removes cached playlists that don't fit the viewer's progress any more. */
function updatePlaylists(migratedSeriesIds: readonly number[] = []) {
  const { user, seriesProgress } = store.getState()
  for (const [seriesId, { currentEpisodeId }] of Object.entries(seriesProgress)) {
    const playlist = playlistKeyOf(user.userId, Number(seriesId))
    const cached = queryClient.getQueryData<ServiceResponse<200, SeriesPlaylist>>(playlist.queryKey)
    // The viewer has reached this episode, so a cached playlist in which it is locked is outdated.
    if (cached && !canPlay(cached.body, currentEpisodeId)) void queryClient.invalidateQueries(playlist)
  }
  // The service has replaced the episodes of these series, so the player must not open with a cached playlist.
  for (const seriesId of migratedSeriesIds) queryClient.removeQueries(playlistKeyOf(user.userId, seriesId))
}

let lastResponseAt = Number.NEGATIVE_INFINITY

/** Merges a response with the progress on the device. Ignores it if the progress has expired since the request. */
export function storeResponse(response: ProgressResponse) {
  const { progressRound, progressStatus } = store.getState().session
  if (progressRound !== response.stateAtRequest.session.progressRound) return
  // An open player doesn't follow responses that arrive while the progress is current. After a pause, it must not treat
  // them as recent, but request the progress again.
  if (progressStatus !== 'current') lastResponseAt = Date.now()
  store.dispatch(replaceLocalSeriesProgress(mergeAll(response)))
  updatePlaylists(response.seriesIdsThatWereMigrated)
}

const MAX_AGE_MS = 15_000

/**
 * Call when a viewer opens a series, or resumes it after a pause. If the last response is old, this makes the player
 * request the progress again, because the viewer may have watched on another device in the meantime.
 */
export function expireOldProgress() {
  // `performance.now()` may stand still while the device sleeps. The clock can be changed, also to an earlier time.
  const isOld = Math.abs(Date.now() - lastResponseAt) > MAX_AGE_MS
  if (isOld && store.getState().session.progressStatus === 'current') store.dispatch(expireProgress('old'))
}
