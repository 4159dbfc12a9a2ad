import type { SuccessResponseOf } from '@/client/contractClient.types'
import { playlistQuery } from '@/client/playlistQuery'
import { queryClient } from '@/client/serviceClient'
import type { SeriesPlaylist, SeriesPlaylistItem } from '@/contract/records/playlist'
import type { UnlockEpisodeResponse } from '@/contract/records/unlock'
import type { seriesRouter } from '@/contract/v4/series'

type PlaylistAnswer = SuccessResponseOf<(typeof seriesRouter)['routes']['seriesPlaylist']>

/** Names the playlist answer that the player shows. */
export interface PlaylistKey {
  userId: string
  seriesId: number
}

export const resetSeriesPlaylistQuery = (key: PlaylistKey) =>
  void queryClient.resetQueries({ queryKey: playlistQuery(key).queryKey })

/** The playlist with the episode's streams and the episodes that have come within reach, each once. */
export function openEpisode(
  playlist: SeriesPlaylist,
  episodeId: number,
  { branchData, nextEpisodes = [], ...answer }: UnlockEpisodeResponse[200],
): SeriesPlaylist {
  const { protectedStreamUrl, horizontalStreamUrl, liquidStreamUrl } = answer
  const items = new Map<number, SeriesPlaylistItem>()
  for (const item of playlist.playlistItems) {
    if (items.has(item.data.id)) continue
    const isOpened = item.type === 'episode' && item.data.id === episodeId
    const streams = isOpened && { protectedStreamUrl, horizontalStreamUrl, liquidStreamUrl }
    items.set(item.data.id, streams ? { ...item, data: { ...item.data, ...streams } } : item)
  }
  for (const data of nextEpisodes) {
    if (!items.has(data.id)) items.set(data.id, { type: 'episode', data })
  }
  return { ...playlist, branchData, playlistItems: [...items.values()] }
}

/** False when there is no playlist to change. */
export async function openEpisodeInCache(
  key: PlaylistKey,
  episodeId: number,
  answer: UnlockEpisodeResponse[200],
) {
  const { queryKey } = playlistQuery(key)
  // An answer that is on its way may still show the episode as locked.
  await queryClient.cancelQueries({ queryKey })
  const changed = queryClient.setQueryData<PlaylistAnswer>(
    queryKey,
    (cached) => cached && { ...cached, body: openEpisode(cached.body, episodeId, answer) },
  )
  return changed !== undefined
}
