import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { SeriesPlaylistItem } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { isPlaceFounded, saveSeriesProgress, sendAgain } from './updateSeriesProgress'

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

function isFurther(one: SeriesProgress, other: SeriesProgress) {
  const episodes = (one.currentEpisodeNumber ?? 0) - (other.currentEpisodeNumber ?? 0)
  return other.isCompleted || episodes > 0 || (episodes === 0 && one.currentPosition >= other.currentPosition)
}

/** Whether the viewer has been elsewhere since they left the held place, or the one from which they went on to it. */
function isOvertaken(held: SeriesProgress, known: SeriesProgress) {
  const { wentOnFrom: left = held } = held
  const isBehind = !isFurther(held, known)
  if (left.isUnsent) {
    const lead = Date.parse(known.updatedAt) - Date.parse(left.updatedAt)
    return (isBehind && lead > 0) || (left === held && lead >= CLOCK_TOLERANCE)
  }
  const isThere =
    left.currentEpisodeId === known.currentEpisodeId && left.currentPosition === known.currentPosition
  return isBehind && !isThere
}

/**
 * Of one series. The service's view counts, but for what the viewer has done since it was asked and for what it has
 * missed.
 */
function reconcile(held: SeriesProgress, known: SeriesProgress | undefined, isNewer: boolean) {
  if (!isNewer && !held.isUnsent) return known
  const { isTentative, wentOnFrom, ...own } = held
  if (!known) return own
  if (isPlaceFounded(held)) return (wentOnFrom || !isNewer) && isOvertaken(held, known) ? known : own
  // Begun, or merely chosen, before it was known how far the viewer had been.
  return {
    ...(isTentative && isFurther(own, known) ? own : known),
    isAutoUnlock: own.isAutoUnlock ?? known.isAutoUnlock,
    countdownExpiresAt: own.countdownExpiresAt ?? known.countdownExpiresAt,
  }
}

/** Takes over what the service tells of all progress, and tells it again what it has missed. */
export function refreshSeriesProgress(answer: ProgressAnswer) {
  const { userId, seriesInProgress, seriesIdsThatWereMigrated = [], progressWhenAsked } = answer
  const progress = { ...seriesInProgress }
  for (const [seriesId, held] of Object.entries(store.getState().seriesProgress)) {
    const settled = reconcile(held, seriesInProgress[seriesId], held !== progressWhenAsked[seriesId])
    if (settled) progress[seriesId] = settled
  }
  store.dispatch(replaceLocalSeriesProgress(progress))
  for (const [seriesId, settled] of Object.entries(progress)) {
    if (settled.isUnsent) sendAgain(Number(seriesId), settled)
  }
  // Removed rather than marked stale, so that the next opening waits for the new branch's episodes.
  for (const seriesId of seriesIdsThatWereMigrated) {
    const { queryKey } = queryKeys.series.playlistItems(userId, seriesId, 'v4')
    queryClient.removeQueries({ queryKey, exact: true })
  }
}
