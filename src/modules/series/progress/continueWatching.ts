import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { SeriesPlaylistItem } from '@/contract/records/playlist'
import { store } from '@/state/store'
import { saveSeriesProgress } from './updateSeriesProgress'

export const findFirstEpisodeInPlaylist = (playlistItems: SeriesPlaylistItem[]) =>
  playlistItems.find((item) => item.type === 'episode')

/** Also true if the viewer has only changed the series' auto-unlock setting, which is stored with the progress. */
export const hasUserStartedSeries = (seriesId: number) =>
  store.getState().seriesProgress[seriesId]?.currentEpisodeId !== undefined

/** Adds the first episode of a series to "Continue Watching". Never rejects. */
export async function addSeriesToContinueWatching(seriesId: number) {
  try {
    const details = await api.v1.series.details.query({ params: { seriesId } })
    if (details.status !== 200 || !details.body) return
    const playlist = await api.v4.series.seriesPlaylist.query({ params: { seriesId } })
    if (playlist.status !== 200 || !playlist.body) return
    const { playlistItems, branchData } = playlist.body
    const firstEpisode = findFirstEpisodeInPlaylist(playlistItems)?.data
    if (!firstEpisode || !branchData) return

    // Wait until the service has stored the progress, so that the refetched shelves contain the series.
    await saveSeriesProgress({
      eventType: 'series-progress',
      seriesId,
      seriesSlug: details.body.slug,
      currentEpisodeId: firstEpisode.id,
      currentEpisodeNumber: firstEpisode.number,
      currentPosition: 0,
      branchId: branchData.id,
      branchName: branchData.name,
      isCompleted: false,
    })
    await queryClient.invalidateQueries({ queryKey: queryKeys.shelves._def })
  } catch (error) {
    sendErrorToSentry({ name: 'AddSeriesToContinueWatchingError', error, context: { extra: { seriesId } } })
  }
}
