import type { SuccessResponseOf } from '@/client/contractClient.types'
import { playlistQuery } from '@/client/playlistQuery'
import { queryClient } from '@/client/queryClient'
import type { SeriesPlaylist, SeriesPlaylistItem } from '@/contract/records/playlist'
import type { UnlockEpisodeResponse } from '@/contract/records/unlock'
import type { seriesRouter } from '@/contract/v4/series'

type PlaylistResponse = SuccessResponseOf<(typeof seriesRouter)['routes']['seriesPlaylist']>

interface PlaylistKey {
  userId: string
  seriesId: number
}

export const resetSeriesPlaylistQuery = (key: PlaylistKey) =>
  void queryClient.resetQueries({ queryKey: playlistQuery(key).queryKey })

/** Has no effect after an earlier failure, because the playlist is then already being requested. */
export function reloadPlaylist(key: PlaylistKey) {
  const isCached = queryClient.getQueryData(playlistQuery(key).queryKey) !== undefined
  if (isCached) resetSeriesPlaylistQuery(key)
}

/**
 * Returns the playlist with the stream URLs of the unlocked episode and with the episodes that can be unlocked next.
 * Removes duplicates.
 */
function unlockInPlaylist(
  playlist: SeriesPlaylist,
  episodeId: number,
  { branchData, nextEpisodes = [], ...response }: UnlockEpisodeResponse[200],
): SeriesPlaylist {
  const { protectedStreamUrl, horizontalStreamUrl, liquidStreamUrl } = response
  const items = new Map<number, SeriesPlaylistItem>()
  for (const item of playlist.playlistItems) {
    if (items.has(item.data.id)) continue
    const isUnlocked = item.type === 'episode' && item.data.id === episodeId
    const streams = isUnlocked && { protectedStreamUrl, horizontalStreamUrl, liquidStreamUrl }
    items.set(item.data.id, streams ? { ...item, data: { ...item.data, ...streams } } : item)
  }
  for (const data of nextEpisodes) {
    if (!items.has(data.id)) items.set(data.id, { type: 'episode', data })
  }
  return { ...playlist, branchData, playlistItems: [...items.values()] }
}

/** Unlocks the episode in the cached playlist. Resolves to false if the playlist isn't cached. */
export async function unlockInCache(
  key: PlaylistKey,
  episodeId: number,
  response: UnlockEpisodeResponse[200],
) {
  const { queryKey } = playlistQuery(key)
  // Cancel pending playlist requests, because their responses may still contain the episode as locked.
  await queryClient.cancelQueries({ queryKey })
  const changed = queryClient.setQueryData<PlaylistResponse>(
    queryKey,
    (cached) => cached && { ...cached, body: unlockInPlaylist(cached.body, episodeId, response) },
  )
  return changed !== undefined
}
