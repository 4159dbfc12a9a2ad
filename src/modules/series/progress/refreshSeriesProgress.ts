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
  /** Some services don't return it. */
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
 * Merges the service's progress in all series with the device's, and sends what the service lacks. Resolves when that
 * is done.
 */
export async function refreshSeriesProgress(response: ProgressResponse) {
  const { stateAtRequest, seriesInProgress, seriesIdsThatWereMigrated = [] } = response
  const { user, session, seriesProgress } = store.getState()
  if (session.progressRound !== stateAtRequest.session.progressRound) return

  const progress = { ...seriesProgress }
  for (const seriesId of Object.keys(seriesInProgress ? { ...progress, ...seriesInProgress } : {})) {
    const device = seriesProgress[seriesId]
    const deviceAtRequest = stateAtRequest.seriesProgress[seriesId]
    // The response may lack reports that were sent after the request.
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
    // The episode was unlocked on another device.
    if (cached && !canPlay(cached.body, currentEpisodeId)) void queryClient.invalidateQueries(playlist)
  }
  // Removed rather than marked stale, so that the next opening waits for the new branch's episodes.
  for (const seriesId of seriesIdsThatWereMigrated)
    queryClient.removeQueries(playlistKeyOf(user.userId, seriesId))

  await sendUnsentProgress()
}

const MAX_AGE_MS = 15_000

/**
 * Call when a viewer opens a series, or resumes it after a pause. They may have watched on another device since, which a
 * device otherwise only considers when its app returns to the foreground.
 */
export function expireOldProgress() {
  const isOld = performance.now() - lastResponseAt > MAX_AGE_MS
  if (isOld && store.getState().session.progressStatus === 'current') store.dispatch(expireProgress('old'))
}

const REQUEST_TIMEOUT_MS = 10_000
/** Short, because a player that opens may wait for the response. */
const FIRST_RETRY_DELAY_MS = 250
const SEND_TIMEOUT_MS = 3000

/** Undefined if the service doesn't support the request. Rejects if a retry may succeed. */
async function readIfSupported<Body>(request: Promise<ServiceResponse<number, Body>>) {
  try {
    const response = await request
    if (isTemporaryFailure(response)) throw response
    return response.status === 200 ? response.body : undefined
  } catch (failure) {
    // The response to an unknown route may be a page of HTML.
    if (failure instanceof Error && failure.cause === 404) return undefined
    throw failure
  }
}

/** The first route is deprecated. A service without it returns the progress with the shelves. */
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

/** Repeats the request until the service responds. Returns a function that cancels it. */
export function requestProgress() {
  let isCancelled = false
  void retryWhileUnreachable(fetchAndRefresh, () => isCancelled, FIRST_RETRY_DELAY_MS)
  return () => {
    isCancelled = true
  }
}

/** Call when the connection returns, and before the viewer changes: afterwards it can't be sent as theirs. */
export async function sendMissedProgress() {
  if (listUnsent().length > 0) await Promise.race([fetchAndRefresh(), wait(SEND_TIMEOUT_MS)])
}
