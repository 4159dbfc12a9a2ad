import { AppState } from 'react-native'
import { queryKeys } from '@/client/queryKeys'
import { retryWhileUnreachable } from '@/client/retry'
import { api, queryClient } from '@/client/serviceClient'
import type { ServiceResponse } from '@/client/serviceResponse'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait } from '@/platform/network/wait'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { type RootState, store } from '@/state/store'
import { mergeProgress } from './resumePoint'
import { hasProgressInFlight, hasUnsentProgress, listInFlight, sendUnsentProgress } from './sendProgress'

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
 * Merges the progress from the service's response with the progress that is stored on the device. Ignores the response
 * if the progress has expired since the request.
 */
function merge(response: ProgressResponse) {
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

/** The progress route is deprecated. If it fails, for whatever reason, the shelves contain the progress, too. */
async function fetchProgress({ user: { userId }, persistedLocalData: { language } }: RootState) {
  const timeoutMs = REQUEST_TIMEOUT_MS
  const all = await api.v1.series.progress.all.query({ query: { userId }, timeoutMs }).catch(() => undefined)
  if (all?.status === 200 && all.body) return { seriesInProgress: all.body }
  const shelves = await api.v4.discovery.shelves.queryOrFail({ query: { language }, timeoutMs })
  return shelves.body
}

async function refreshAndSend() {
  const stateAtRequest = store.getState()
  const response = await fetchProgress(stateAtRequest).catch(() => undefined)
  if (!response) return 'unreachable'
  merge({ ...response, stateAtRequest })
  return (await sendUnsentProgress()) ? 'sent' : 'unreachable'
}

/** The first delay is short, because the player waits for this response before it opens. */
const RETRY_DELAYS = { firstDelayMs: 250, maxDelayMs: 30_000 }

/** The last call of `syncProgress`. */
let lastSync: { round: string; isDone: Promise<void> } | undefined

/**
 * Sends unsent progress. If the service may have newer progress, or if a report fails, first requests that progress and
 * merges it. Retries until the service has received everything, even if the player has closed.
 */
export function syncProgress() {
  const { user, session } = store.getState()
  const round = `${user.userId} ${session.progressRound}`
  // Wait for the previous call, so that reports stay in order. Don't wait if the progress has expired since, or in the
  // background, where the system may close the app before the previous response arrives.
  const mustWait = lastSync?.round === round && AppState.currentState !== 'background'
  const previous = mustWait ? lastSync?.isDone : undefined
  async function run() {
    await previous
    if (await sendUnsentProgress()) return
    await retryWhileUnreachable(refreshAndSend, () => lastSync?.round !== round, RETRY_DELAYS)
  }
  lastSync = { round, isDone: run() }
  return lastSync.isDone
}

/** Sends progress that the service hasn't received yet, for example when the connection returns. */
export async function sendMissedProgress() {
  if (hasUnsentProgress()) await syncProgress()
}

/**
 * Merges the progress from the service's response with the progress that is stored on the device. Then sends the
 * progress that the service hasn't received yet, and resolves when that is done.
 */
export async function refreshSeriesProgress(response: ProgressResponse) {
  merge(response)
  // Don't wait for an earlier call of `syncProgress`, because its next retry may be 30 s away.
  if (hasUnsentProgress() && !(await sendUnsentProgress())) await syncProgress()
}

const MAX_FLUSH_MS = 3000

/**
 * Call before another viewer signs in: after that, progress can't be sent for the previous viewer any more. Also sends
 * progress again whose report has no response yet, because that report may be lost. Resolves after 3 s at the latest.
 */
export async function flushProgress() {
  if (hasUnsentProgress() || hasProgressInFlight()) await Promise.race([refreshAndSend(), wait(MAX_FLUSH_MS)])
}
