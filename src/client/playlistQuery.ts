import { queryKeys } from './queryKeys'
import { api, oneHour } from './serviceClient'

interface PlaylistRequest {
  userId: string
  seriesId: number
}

/** Key and call of a series' episodes. Fetched ahead, the answer lets the player start a good deal sooner. */
export const playlistQuery = ({ userId, seriesId }: PlaylistRequest) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey,
  queryFn: () =>
    api.v4.series.seriesPlaylist.queryOrFail({
      params: { seriesId },
      // Also where movie mode is off: a second answer without them would soon be out of date.
      query: { includeEpisodeDurations: true },
    }),
  staleTime: oneHour,
})
