import type { SeriesProgress } from '@/contract/records/progress'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { type RootState, store } from '@/state/store'
import { mergeProgress, skipMerge } from './exchange'
import { updateCachedPlaylists } from './updateCachedPlaylists'

export interface ProgressResponse {
  stateAtRequest: RootState
  /** Undefined if the service doesn't support this field. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
}

/** Merges the progress in all series. Keeps the device's progress if the response contains none. */
function mergeAll({ stateAtRequest, seriesInProgress }: ProgressResponse) {
  const { session, seriesProgress } = store.getState()
  if (!seriesInProgress) {
    const kept = Object.entries(seriesProgress).map(([seriesId, device]) => [seriesId, skipMerge(device)])
    return Object.fromEntries(kept) as typeof seriesProgress
  }
  const merged: Record<string, SeriesProgress> = {}
  for (const seriesId of Object.keys({ ...seriesProgress, ...seriesInProgress })) {
    const device = seriesProgress[seriesId]
    const deviceAtRequest = stateAtRequest.seriesProgress[seriesId]
    // The device has sent a report since the request, so the response may be older than that.
    const isOutdated = session.progressStatus === 'current' && device?.known !== deviceAtRequest?.known
    const service = seriesInProgress[seriesId]
    const progress = isOutdated ? device : mergeProgress({ device, deviceAtRequest, service })
    if (progress) merged[seriesId] = progress
  }
  return merged
}

/** Merges a response with the progress on the device. Ignores it if the progress has expired since the request. */
export function storeResponse(response: ProgressResponse) {
  const { progressRound } = store.getState().session
  if (progressRound !== response.stateAtRequest.session.progressRound) return
  store.dispatch(replaceLocalSeriesProgress(mergeAll(response)))
  updateCachedPlaylists(response.seriesIdsThatWereMigrated)
}

const MAX_AGE_MS = 15_000

/**
 * Call when a viewer opens a series, or resumes it after a pause. If the last response is old, this makes the player
 * request the progress again, because the viewer may have watched on another device in the meantime.
 */
export function expireOldProgress() {
  const { progressStatus, progressCurrentSince } = store.getState().session
  // `performance.now()` may stand still while the device sleeps. The clock can be changed, also to an earlier time.
  const isOld = Math.abs(Date.now() - progressCurrentSince) > MAX_AGE_MS
  if (isOld && progressStatus === 'current') store.dispatch(expireProgress('old'))
}
