import { useQuery } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import { playlistQuery } from '@/client/playlistQuery'
import { retryQuery } from '@/client/queryClient'
import type { PlaylistEpisode, SeriesPlaylist } from '@/contract/records/playlist'
import { useUser } from '@/state/hooks'

/** Returns the episodes of a playlist. Some playlists contain an episode twice, so duplicates are removed. */
function listEpisodes({ playlistItems }: SeriesPlaylist) {
  const episodes = new Map<number, PlaylistEpisode>()
  for (const { type, data } of playlistItems) {
    if (type === 'episode' && !episodes.has(data.id)) episodes.set(data.id, data)
  }
  return [...episodes.values()]
}

/**
 * Returns the episodes of a series, with the streams that the viewer has unlocked. Render the component with another
 * `key` for each series, or this first returns the episodes of the previous one.
 */
export function useSeriesPlaylist(seriesId: number) {
  const { userId } = useUser()

  const query = playlistQuery({ userId, seriesId })
  const { data, isFetching, isError } = useQuery({
    ...query,
    enabled: seriesId !== 0 && userId !== '',
  })

  // An unlock can reset the query. Keep the previous episodes until the new ones load, so that the player stays open.
  const [last, setLast] = useState(data?.body)
  if (data && data.body !== last) setLast(data.body)
  const playlist = data?.body ?? last

  const episodes = useMemo(() => (playlist ? listEpisodes(playlist) : []), [playlist])

  return {
    playlist,
    episodes,
    isFetching,
    hasFailed: !isFetching && (isError || (playlist !== undefined && episodes.length === 0)),
    retry: () => retryQuery(query.queryKey),
  }
}
