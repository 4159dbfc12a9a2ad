import { queryKeys } from './queryKeys'
import { api, oneHour } from './serviceClient'

interface PlaylistRequest {
  userId: string
  seriesId: number
  /** The durations of all episodes come along. */
  withDurations: boolean
}

/** Key and call of a series' episodes. Fetched ahead, the answer lets the player start a good deal sooner. */
export const playlistQuery = ({ userId, seriesId, withDurations }: PlaylistRequest) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4', withDurations).queryKey,
  queryFn: () =>
    api.v4.series.seriesPlaylist.queryOrFail({
      params: { seriesId },
      // The service takes any value for yes.
      query: withDurations ? { includeEpisodeDurations: true } : {},
    }),
  staleTime: oneHour,
})
