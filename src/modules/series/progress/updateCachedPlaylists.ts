import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import type { ServiceResponse } from '@/client/serviceResponse'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import { store } from '@/state/store'

const playlistKeyOf = (userId: string, seriesId: number) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey,
  exact: true,
})

const canPlay = ({ playlistItems }: SeriesPlaylist, episodeId: number) =>
  playlistItems.some(({ data }) => data.id === episodeId && !isLocked(data))

/** Refetches or removes cached playlists that don't fit the viewer's progress any more. */
export function updateCachedPlaylists(migratedSeriesIds: readonly number[] = []) {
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
