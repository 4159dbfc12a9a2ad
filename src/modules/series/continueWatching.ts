import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { SeriesPlaylistItem } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { saveSeriesProgress, sendAgain } from './updateSeriesProgress'

export const findFirstEpisodeInPlaylist = (playlistItems: SeriesPlaylistItem[]) =>
  playlistItems.find((item) => item.type === 'episode')

/** Also true when all that the viewer did was to choose whether the series unlocks by itself. */
export const hasUserStartedSeries = (seriesId: number) =>
  store.getState().seriesProgress[seriesId]?.currentEpisodeId !== undefined

/** Puts a series at its first episode among those the viewer is watching. Never fails. */
export async function addSeriesToContinueWatching(seriesId: number) {
  try {
    const details = await api.v1.series.details.query({ params: { seriesId } })
    if (details.status !== 200 || !details.body) return
    const playlist = await api.v4.series.seriesPlaylist.query({ params: { seriesId } })
    if (playlist.status !== 200 || !playlist.body) return
    const { playlistItems, branchData } = playlist.body
    const firstEpisode = findFirstEpisodeInPlaylist(playlistItems)?.data
    if (!firstEpisode || !branchData) return

    // The service must know of the series before the shelves are asked for again: their answer replaces what
    // the device holds.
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

interface ProgressAnswer {
  userId: string
  seriesInProgress: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
  /** What the device held when the service was asked. */
  progressWhenAsked: Record<string, SeriesProgress>
}

/** As far as the clocks of device and service may differ, in ms. */
const CLOCK_TOLERANCE = 5 * 60 * 1000

/** The service missed it, and knows of nothing later from another device. */
function wasMissed(held: SeriesProgress, known: SeriesProgress | undefined) {
  if (!held.isUnsent) return false
  return !known || Date.parse(known.updatedAt) - Date.parse(held.updatedAt) < CLOCK_TOLERANCE
}

/**
 * Takes over the service's view of all progress, but for what the viewer has watched since it was asked and for
 * what it has missed: that is sent again.
 */
export function refreshSeriesProgress(answer: ProgressAnswer) {
  const { userId, seriesInProgress, seriesIdsThatWereMigrated = [], progressWhenAsked } = answer
  const held = Object.entries(store.getState().seriesProgress)
  const missed = held.filter(([seriesId, progress]) => wasMissed(progress, seriesInProgress[seriesId]))
  const newer = held.filter(([seriesId, progress]) => progress !== progressWhenAsked[seriesId])
  store.dispatch(
    replaceLocalSeriesProgress({ ...seriesInProgress, ...Object.fromEntries([...missed, ...newer]) }),
  )
  for (const [seriesId, progress] of missed) sendAgain(Number(seriesId), progress)
  // Removed rather than marked stale, so that the next opening waits for the new branch's episodes.
  for (const seriesId of seriesIdsThatWereMigrated) {
    const { queryKey } = queryKeys.series.playlistItems(userId, seriesId, 'v4')
    queryClient.removeQueries({ queryKey, exact: true })
  }
}
