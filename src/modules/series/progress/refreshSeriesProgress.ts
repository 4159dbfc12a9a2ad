import { queryKeys } from '@/client/queryKeys'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api, queryClient } from '@/client/serviceClient'
import type { ServiceResponse } from '@/client/serviceResponse'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait } from '@/platform/network/wait'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { type RootState, store } from '@/state/store'
import { mergeProgress } from './resumePoint'
import { listInFlight, listUnsent, sendUnsentProgress } from './updateSeriesProgress'

interface ProgressResponse {
  stateAtRequest: RootState
  /** Undefined if the service doesn't support this field. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
}

const playlistKeyOf = (userId: string, seriesId: number) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey,
  exact: true,
})

const canPlay = ({ playlistItems }: SeriesPlaylist, episodeId: number) =>
  playlistItems.some(({ data }) => data.id === episodeId && !isLocked(data))

let lastResponseAt = Number.NEGATIVE_INFINITY

/**
 * Merges the progress from the service's response with the progress that is stored on the device. Then sends the
 * progress that the service hasn't received yet, and resolves when that is done.
 */
export async function refreshSeriesProgress(response: ProgressResponse) {
  const { stateAtRequest, seriesInProgress, seriesIdsThatWereMigrated = [] } = response
  const { user, session, seriesProgress } = store.getState()
  if (session.progressRound !== stateAtRequest.session.progressRound) return

  const progress = { ...seriesProgress }
  for (const seriesId of Object.keys(seriesInProgress ? { ...progress, ...seriesInProgress } : {})) {
    const device = seriesProgress[seriesId]
    const deviceAtRequest = stateAtRequest.seriesProgress[seriesId]
    // The viewer has watched since the request, so the response may be older than the device's progress.
    if (session.progressStatus === 'current' && device !== deviceAtRequest) continue
    const merged = mergeProgress({
      device,
      deviceAtRequest,
      service: seriesInProgress?.[seriesId],
      inFlight: listInFlight(device),
    })
    if (merged) progress[seriesId] = merged
    else delete progress[seriesId]
  }
  lastResponseAt = performance.now()
  store.dispatch(replaceLocalSeriesProgress(progress))

  for (const [seriesId, { currentEpisodeId }] of Object.entries(progress)) {
    const playlist = playlistKeyOf(user.userId, Number(seriesId))
    const cached = queryClient.getQueryData<ServiceResponse<200, SeriesPlaylist>>(playlist.queryKey)
    // The viewer has reached this episode, so a cached playlist in which it is locked is outdated.
    if (cached && !canPlay(cached.body, currentEpisodeId)) void queryClient.invalidateQueries(playlist)
  }
  // The service has replaced the episodes of these series, so the player must not open with a cached playlist.
  for (const seriesId of seriesIdsThatWereMigrated)
    queryClient.removeQueries(playlistKeyOf(user.userId, seriesId))

  await sendUnsentProgress()
}

const MAX_AGE_MS = 15_000

/**
 * Call when a viewer opens a series, or resumes it after a pause. If the last response is old, this makes the player
 * request the progress again, because the viewer may have watched on another device in the meantime.
 */
export function expireOldProgress() {
  const isOld = performance.now() - lastResponseAt > MAX_AGE_MS
  if (isOld && store.getState().session.progressStatus === 'current') store.dispatch(expireProgress('old'))
}

const REQUEST_TIMEOUT_MS = 10_000
/** The first delay is short, because the player waits for this response before it opens. */
const RETRY_DELAYS = { firstDelayMs: 250, maxDelayMs: 30_000 }
const SEND_TIMEOUT_MS = 3000

/** Resolves to undefined if the service doesn't support the request. Rejects if a retry may succeed. */
async function readIfSupported<Body>(request: Promise<ServiceResponse<number, Body>>) {
  try {
    const response = await request
    if (isTemporaryFailure(response)) throw response
    return response.status === 200 ? response.body : undefined
  } catch (failure) {
    // Some services respond to an unknown route with an HTML page, for which the client throws an error.
    if (failure instanceof Error && failure.cause === 404) return undefined
    throw failure
  }
}

/** The progress route is deprecated. Services without it return the progress together with the shelves. */
async function fetchProgress({ user: { userId }, persistedLocalData: { language } }: RootState) {
  const timeoutMs = REQUEST_TIMEOUT_MS
  const all = api.v1.series.progress.all.query({ query: { userId }, timeoutMs })
  const seriesInProgress = await readIfSupported(all)
  if (seriesInProgress) return { seriesInProgress }
  const shelves = api.v4.discovery.shelves.query({ query: { language }, timeoutMs })
  return (await readIfSupported(shelves)) ?? {}
}

async function fetchAndRefresh() {
  const stateAtRequest = store.getState()
  const response = await fetchProgress(stateAtRequest).catch(() => undefined)
  if (!response) return 'unreachable'
  await refreshSeriesProgress({ ...response, stateAtRequest })
  return 'refreshed'
}

/** Requests the viewer's progress until the service responds. Returns a function that cancels further requests. */
export function requestProgress() {
  let isCancelled = false
  void retryWhileUnreachable(fetchAndRefresh, () => isCancelled, RETRY_DELAYS)
  return () => {
    isCancelled = true
  }
}

/**
 * Sends progress that the service hasn't received yet. Call when the connection returns, and before another viewer
 * signs in: after that, it can't be sent for the previous viewer any more.
 */
export async function sendMissedProgress() {
  if (listUnsent().length > 0) await Promise.race([fetchAndRefresh(), wait(SEND_TIMEOUT_MS)])
}
