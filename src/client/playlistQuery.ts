import { oneHour } from './queryClient'
import { queryKeys } from './queryKeys'
import { api } from './serviceClient'

interface PlaylistRequest {
  userId: string
  seriesId: number
}

/** Query for the episodes of a series. Prefetch it to make the player start much faster. */
export const playlistQuery = ({ userId, seriesId }: PlaylistRequest) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey,
  queryFn: () =>
    api.v4.series.seriesPlaylist.queryOrFail({
      params: { seriesId },
      // Only movie mode needs the durations, but both player modes share one cached response.
      query: { includeEpisodeDurations: true },
    }),
  staleTime: oneHour,
})
