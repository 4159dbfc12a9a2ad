import { Image } from 'expo-image'
import { playlistQuery } from '@/client/playlistQuery'
import { queryClient } from '@/client/serviceClient'
import { findFirstEpisodeInPlaylist } from '@/modules/series'

/** So that the player, which opens soon, has something to show at once. */
export async function prepareSeries(series: { userId: string; seriesId: number }) {
  try {
    const { body } = await queryClient.fetchQuery(playlistQuery(series))
    const { posterUrl } = findFirstEpisodeInPlaylist(body.playlistItems)?.data ?? {}
    if (posterUrl) await Image.prefetch(posterUrl)
  } catch {
    // The player asks again.
  }
}
