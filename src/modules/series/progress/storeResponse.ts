import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { ServiceResponse } from '@/client/serviceResponse'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { type RootState, store } from '@/state/store'
import { mergeProgress } from './resumePoint'
import { listInFlight } from './sendProgress'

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

/** Merges the progress in all series. Returns the device's progress if the response contains none. */
function mergeAll(
  { session, seriesProgress }: RootState,
  { stateAtRequest, seriesInProgress }: ProgressResponse,
) {
  if (!seriesInProgress) return seriesProgress
  const merged: Record<string, SeriesProgress> = {}
  for (const seriesId of Object.keys({ ...seriesProgress, ...seriesInProgress })) {
    const device = seriesProgress[seriesId]
    const deviceAtRequest = stateAtRequest.seriesProgress[seriesId]
    // The viewer has watched since the request, so the response may be older than the device's progress.
    const isOutdated = session.progressStatus === 'current' && device !== deviceAtRequest
    const service = seriesInProgress[seriesId]
    const progress = isOutdated
      ? device
      : mergeProgress({ device, deviceAtRequest, service, inFlight: listInFlight(device) })
    if (progress) merged[seriesId] = progress
  }
  return merged
}

/** Refetches or removes cached playlists that don't fit the viewer's progress any more. */
function updatePlaylists(
  { user: { userId }, seriesProgress }: RootState,
  migratedSeriesIds: readonly number[] = [],
) {
  for (const [seriesId, { currentEpisodeId }] of Object.entries(seriesProgress)) {
    const playlist = playlistKeyOf(userId, Number(seriesId))
    const cached = queryClient.getQueryData<ServiceResponse<200, SeriesPlaylist>>(playlist.queryKey)
    // The viewer has reached this episode, so a cached playlist in which it is locked is outdated.
    if (cached && !canPlay(cached.body, currentEpisodeId)) void queryClient.invalidateQueries(playlist)
  }
  // The service has replaced the episodes of these series, so the player must not open with a cached playlist.
  for (const seriesId of migratedSeriesIds) queryClient.removeQueries(playlistKeyOf(userId, seriesId))
}

/** Merges the service's response with the progress on the device, and stores the result. */
export function storeResponse(response: ProgressResponse) {
  store.dispatch(replaceLocalSeriesProgress(mergeAll(store.getState(), response)))
  updatePlaylists(store.getState(), response.seriesIdsThatWereMigrated)
}
