import { AppState } from 'react-native'
import { isTemporaryFailure, retryDelays, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import { wait } from '@/platform/network/wait'
import { expireProgress } from '@/state/slices/sessionSlice'
import { type RootState, store } from '@/state/store'
import {
  isCurrent,
  isEverythingReceived,
  isSending,
  listUnsent,
  type ProgressEventType,
  sendAllProgress,
  sendProgress,
  setNextEvent,
} from './sendProgress'
import { type ProgressResponse, storeResponse } from './storeResponse'

let lastResponseAt = Number.NEGATIVE_INFINITY
/** The number of requests for progress that have failed since the last response. */
let failedRequests = 0
/** Series that were watched while requests for progress fail. Their reports wait for `sendWithoutMerging`. */
const waitingSeries = new Set<number>()
/** Series whose reports keep failing, although the service returns the viewer's progress. */
const failingSeries = new Set<number>()

/** Merges a response, unless the progress has expired since its request. */
function merge(response: ProgressResponse) {
  failedRequests = 0
  failingSeries.clear()
  waitingSeries.clear()
  const { progressRound, progressStatus } = store.getState().session
  if (progressRound !== response.stateAtRequest.session.progressRound) return
  // While the progress is current, an open player ignores this response. Keep the old time, so that the player requests
  // the progress again after a pause.
  if (progressStatus !== 'current') lastResponseAt = performance.now()
  storeResponse(response)
}

const MAX_AGE_MS = 15_000

/**
 * Call when a viewer opens a series, or resumes it after a pause. If the last response is old, this makes the player
 * request the progress again, because the viewer may have watched on another device in the meantime.
 */
export function expireOldProgress() {
  const isOld = performance.now() - lastResponseAt > MAX_AGE_MS
  if (isOld && isCurrent()) store.dispatch(expireProgress('old'))
}

const REQUEST_TIMEOUT_MS = 10_000

/**
 * Perhaps only the progress route is broken. So one of four attempts also requests the shelves, and another one also
 * sends progress. During an outage, all of them would be too many requests.
 */
const isDueForShelves = () => failedRequests % 4 === 0
const isDueForReports = () => failedRequests % 4 === 2

/** If only the deprecated progress route is broken, requests the shelves, which also contain the progress. */
async function fetchProgress({ user: { userId }, persistedLocalData: { language } }: RootState) {
  const options = { viewerId: userId, timeoutMs: REQUEST_TIMEOUT_MS }
  const all = await api.v1.series.progress.all.query({ query: { userId }, ...options }).catch(() => undefined)
  if (all?.status === 200 && all.body) return { seriesInProgress: all.body }
  const mayBeOutage = !all || isTemporaryFailure(all)
  if (mayBeOutage && !isDueForShelves()) return undefined
  const shelves = await api.v4.discovery.shelves.queryOrFail({ query: { language }, ...options })
  return shelves.body
}

async function refreshAndSend(isUrgent?: boolean) {
  const stateAtRequest = store.getState()
  const response = await fetchProgress(stateAtRequest).catch(() => undefined)
  if (!response) {
    failedRequests += 1
    return 'unreachable'
  }
  merge({ ...response, stateAtRequest })
  return (await sendAllProgress(isUrgent)) ? 'sent' : 'reports failed'
}

/** The first delay is short, because the player waits for this response before it opens. */
const FIRST_RETRY_DELAY_MS = 250
const MAX_FAILED_ROUNDS = 4

/** The running call of `syncProgress`. */
let runningSync: symbol | undefined

/**
 * Requests the service's progress, merges it, and sends what the service hasn't received yet. Retries until the service
 * responds, even if the player has closed, but gives up after `maxFailedRounds` rounds in which reports fail. A later
 * call replaces this one and sends its request immediately.
 */
export async function syncProgress(maxFailedRounds = MAX_FAILED_ROUNDS) {
  const sync = Symbol()
  runningSync = sync
  let failedRounds = 0
  async function attempt() {
    if (isCurrent() && listUnsent().length === 0) return 'sent'
    const outcome = await refreshAndSend()
    if (outcome === 'unreachable' && isDueForReports()) {
      await sendWithoutMerging()
      // The service stores progress, so further reports needn't wait for its response.
      if (isCurrent() && listUnsent().length === 0) return 'sent'
    }
    if (outcome === 'reports failed') failedRounds += 1
    // Only "unreachable" is retried.
    return outcome === 'reports failed' && failedRounds < maxFailedRounds ? 'unreachable' : outcome
  }
  const outcome = await retryWhileUnreachable(attempt, () => runningSync !== sync, FIRST_RETRY_DELAY_MS)
  if (outcome === 'reports failed') {
    for (const seriesId of listUnsent()) if (!isSending(seriesId)) failingSeries.add(seriesId)
    if (maxFailedRounds > 1) retryFailingSeriesLater()
  }
  if (runningSync === sync) runningSync = undefined
  // A report that was sent before this call may have failed in the meantime.
  retryFailedReports()
}

/** Sends what the viewer is watching now, although the service may have newer progress. */
async function sendWithoutMerging() {
  const send = async (seriesId: number) => {
    if (await sendProgress(seriesId)) waitingSeries.delete(seriesId)
  }
  await Promise.all([...waitingSeries].map(send))
}

let isRetryScheduled = false

/** Tries once more after a minute. After that, the failing series wait for newer progress, or for the next response. */
function retryFailingSeriesLater() {
  if (isRetryScheduled) return
  isRetryScheduled = true
  setTimeout(() => {
    isRetryScheduled = false
    // When the viewer returns to the app, the progress is requested anyway.
    const isInBackground = AppState.currentState === 'background'
    if (listUnsent().length > 0 && !runningSync && !isInBackground) void syncProgress(1)
  }, retryDelays.getMs(Number.POSITIVE_INFINITY))
}

function retryFailedReports() {
  const hasFailed = listUnsent().some((seriesId) => !isSending(seriesId) && !failingSeries.has(seriesId))
  if (hasFailed && !runningSync) void syncProgress()
}

/** Sends the latest progress of a series. Resolves when the service has responded or can't be reached. */
export async function reportProgress(seriesId: number, eventType?: ProgressEventType) {
  if (eventType) setNextEvent(seriesId, eventType)
  // The service may have newer progress. Once that has been merged, this progress is sent as well.
  if (!isCurrent()) return
  // If the service has failed, the next attempt sends this progress. In the background, there may be no next attempt.
  if (AppState.currentState !== 'background') {
    if (runningSync && failedRequests > 0) return void waitingSeries.add(seriesId)
    if (failingSeries.has(seriesId)) return retryFailingSeriesLater()
  }
  await sendProgress(seriesId)
  retryFailedReports()
}

/** Call when the connection returns. Also sends progress of an earlier launch. */
export function sendMissedProgress() {
  if (listUnsent().length > 0) void syncProgress()
}

/**
 * Call when the app goes to the background. Sends progress that waits for an earlier report or for the end of an outage,
 * because the system may suspend or close the app before that.
 */
export function sendWaitingProgress() {
  if (isCurrent()) {
    for (const seriesId of listUnsent()) void reportProgress(seriesId)
  } else {
    sendMissedProgress()
  }
}

/**
 * Merges the progress from the service's response with the progress that is stored on the device. Then sends the
 * progress that the service hasn't received yet, and resolves when that is done.
 */
export async function refreshSeriesProgress(response: ProgressResponse) {
  merge(response)
  await sendAllProgress()
  retryFailedReports()
}

const MAX_FLUSH_MS = 3000

async function sendNow() {
  // Don't wait for the responses to earlier reports, because these may be lost.
  const outcome = await refreshAndSend(true)
  if (outcome === 'unreachable') await sendAllProgress(true)
  retryFailedReports()
}

/** Call before another viewer signs in, because progress is only sent for the current one. Takes 3 s at most. */
export async function flushProgress() {
  if (!isEverythingReceived()) await Promise.race([sendNow(), wait(MAX_FLUSH_MS)])
}
