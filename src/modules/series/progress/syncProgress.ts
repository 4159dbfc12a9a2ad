import { isTemporaryFailure, retryQueue } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait } from '@/platform/network/wait'
import { type RootState, store } from '@/state/store'
import { getNextStep, isUnconfirmed, MAX_FAILED_REPORTS } from './exchange'
import { saveAutoUnlockOff } from './saveAutoUnlockOff'
import { sendProgress, TIMEOUT_MS } from './sendProgress'
import { type ProgressResponse, storeResponse } from './storeResponse'

/**
 * One loop exchanges the viewer's progress with the service. Other code only changes the store and wakes the loop:
 * `startNextRequest` decides from the store what to do next. Each of its requests changes the store or delays the retry,
 * so the loop ends when there is nothing to do now. `exchange.ts` describes the state of each series.
 */

/** The service may refuse a report for good, so its last retry is late. */
const LAST_RETRY_DELAY_MS = 60_000
const MAX_FLUSH_MS = 3000

/** Undefined while the loop has nothing to do now. */
let loop: Promise<void> | undefined
/** True between a failure and its retry. The loop then only sends series whose last report hasn't failed. */
let isRetryPending = false
/** Changes after each failure. The shelves also contain the progress, and perhaps only its own route is broken. */
let usesShelves = false

const isCurrent = () => store.getState().session.progressStatus === 'current'

const isUnsent = (progress: SeriesProgress) => progress.isUnsent

/** The series that was watched last comes last, because "Continue Watching" starts with the last one that arrives. */
const listSeries = (isIncluded: (progress: SeriesProgress) => boolean | undefined) =>
  Object.entries(store.getState().seriesProgress)
    .filter(([, progress]) => isIncluded(progress))
    .sort(([, one], [, other]) => Date.parse(one.updatedAt) - Date.parse(other.updatedAt))
    .map(([seriesId]) => Number(seriesId))

async function retry() {
  if (!isRetryPending) return 'cancelled'
  isRetryPending = false
  await wake()
  return isRetryPending ? 'unreachable' : 'done'
}

function retryLater(minDelayMs?: number) {
  isRetryPending = true
  retryQueue.add(retry, { minDelayMs })
}

async function fetchProgress({ user: { userId }, persistedLocalData: { language } }: RootState) {
  const options = { viewerId: userId, timeoutMs: TIMEOUT_MS }
  if (!usesShelves) {
    const response = await api.v1.series.progress.all.query({ query: { userId }, ...options })
    if (response.status === 200 && response.body) return { seriesInProgress: response.body }
    if (isTemporaryFailure(response)) return undefined
  }
  // The shelves are a larger response, but also contain the progress.
  return (await api.v4.discovery.shelves.queryOrFail({ query: { language }, ...options })).body
}

async function requestProgress() {
  const stateAtRequest = store.getState()
  const response = await fetchProgress(stateAtRequest).catch(() => undefined)
  usesShelves = !response && !usesShelves
  if (response) storeResponse({ ...response, stateAtRequest })
  else retryLater()
}

async function send(seriesId: number) {
  const failures = await sendProgress(seriesId)
  if (failures === 0) return void sendNewProgress()
  retryLater(failures >= MAX_FAILED_REPORTS - 1 ? LAST_RETRY_DELAY_MS : undefined)
}

/**
 * Also repeats reports that got no response, because they may be lost. Doesn't repeat them if the service may have
 * newer progress from another device.
 */
const sendAllNow = () => Promise.all(listSeries(isCurrent() ? isUnconfirmed : isUnsent).map(send))

/** Returns undefined if there is nothing to do now. */
function startNextRequest() {
  if (isCurrent()) {
    const [next] = listSeries((progress) => getNextStep(progress) === 'send')
    if (next !== undefined) return send(next)
    if (listSeries((progress) => getNextStep(progress) === 'merge').length === 0) return undefined
  }
  // The viewer may have watched on another device, so their progress must be merged before the next report.
  return isRetryPending ? undefined : requestProgress()
}

/** Replaces a running loop, which may wait for a response that never arrives. */
function restart() {
  // Start later, because the end of an episode and the start of the next one are stored at the same moment.
  const newLoop: Promise<void> = Promise.resolve().then(async () => {
    try {
      while (loop === newLoop) {
        const request = startNextRequest()
        if (!request) return
        await request
      }
    } finally {
      if (loop === newLoop) loop = undefined
    }
  })
  loop = newLoop
  return newLoop
}

const wake = () => loop ?? restart()

/** Call when the player needs the service's progress. Doesn't wait for earlier responses or for the next retry. */
export function syncProgress() {
  isRetryPending = false
  retryQueue.remove(retry)
  usesShelves = false
  return restart()
}

/** Call after the viewer's progress was stored. Resolves when the service has responded or can't be reached. */
export async function sendNewProgress() {
  // While the progress isn't current, the player or the home screen requests it. The response then wakes the loop.
  if (isCurrent()) await wake()
}

/** Call if a response contains the viewer's progress. Resolves when the service has received what it lacks. */
export async function refreshSeriesProgress(response: ProgressResponse) {
  storeResponse(response)
  await sendNewProgress()
}

/** Call when the connection returns. */
export async function resumeSync() {
  if (isRetryPending || listSeries(isUnconfirmed).length > 0) await syncProgress()
}

/**
 * Call when the app goes to the background. Sends all reports in parallel, because the system may close the app after
 * the first request.
 */
export async function sendUnsentProgress() {
  // The player stores its position in the same event.
  await Promise.resolve()
  await (isCurrent() ? sendAllNow() : resumeSync())
}

/** Call before another viewer signs in, because progress is only sent for the current one. Takes 3 s at most. */
export async function flushProgress() {
  const { userId } = store.getState().user
  await Promise.race([sendUnsentProgress(), wait(MAX_FLUSH_MS / 2)])
  if (store.getState().user.userId !== userId) return
  // The player of a series saves this as well, but perhaps it hasn't been opened since the app was offline.
  const turnedOff = listSeries(({ autoUnlockChoice }) => autoUnlockChoice === false)
  const choices = turnedOff.map((seriesId) => saveAutoUnlockOff(userId, seriesId))
  // Send the rest even if the service's progress hasn't arrived, because the device's is deleted afterwards.
  await Promise.race([Promise.all([sendAllNow(), ...choices]), wait(MAX_FLUSH_MS / 2)])
}
