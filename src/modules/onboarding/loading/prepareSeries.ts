import { Image } from 'expo-image'
import { playlistQuery } from '@/client/playlistQuery'
import { queryClient } from '@/client/queryClient'
import { findFirstEpisodeInPlaylist } from '@/modules/series'

/** Prefetches the episodes of a series and the first poster, so that the player can show them as soon as it opens. */
export async function prepareSeries(series: { userId: string; seriesId: number }) {
  try {
    const { body } = await queryClient.fetchQuery(playlistQuery(series))
    const { posterUrl } = findFirstEpisodeInPlaylist(body.playlistItems)?.data ?? {}
    if (posterUrl) await Image.prefetch(posterUrl)
  } catch {
    // Ignore the error, because the player requests the episodes again when it opens.
  }
}
