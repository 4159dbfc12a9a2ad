import { AppState } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { isTemporaryFailure } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { ResumePoint, SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateSentPoints } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { listReported, toResumePoint } from './resumePoint'

/** "series-progress" if the viewer has opened an episode, "episode-position" if only the position has changed. */
export type ProgressEventType = 'series-progress' | 'episode-position'

/** The event type of the next report of each series. Progress from an earlier launch is sent as "series-progress". */
const nextEvents = new Map<number, ProgressEventType>()

export function setNextEvent(seriesId: number, eventType: ProgressEventType) {
  // Keep "series-progress" until it is sent, because it reports that the viewer has opened an episode.
  if (nextEvents.get(seriesId) !== 'series-progress') nextEvents.set(seriesId, eventType)
}

/** Points that were sent, but have no response yet. The service may still receive them, even after later ones. */
const inFlight = new Set<ResumePoint>()

export const listInFlight = (progress: SeriesProgress | undefined) =>
  listReported(progress).filter((point) => inFlight.has(point))

/** Maximum length of `SeriesProgress.known`. Without a limit, this list would grow with each failed report. */
const MAX_REPORTED_POINTS = 20
const REPORT_TIMEOUT_MS = 10_000
/** After its timeout, a report can still arrive for this long, for example when the phone has left a tunnel. */
const MAX_LATE_ARRIVAL_MS = 20_000

const getProgress = (seriesId: number) => store.getState().seriesProgress[seriesId]

/** All fields are required, so that `send` can't forget a new one. */
type CompleteBody = { [Field in keyof Required<SeriesProgressBody>]: SeriesProgressBody[Field] }

/** Resolves to false if the progress has to be sent again. */
async function send(seriesId: number, progress: SeriesProgress) {
  const viewerId = store.getState().user.userId
  const { update, position } = api.v3.series.progress
  const eventType = nextEvents.get(seriesId) ?? 'series-progress'
  const route = eventType === 'series-progress' ? update : position.update
  nextEvents.delete(seriesId)

  const point = toResumePoint(progress)
  inFlight.add(point)
  const earlier = listReported(progress)
  const known = [...earlier, point].filter((_, i, { length }) => i === 0 || i > length - MAX_REPORTED_POINTS)
  // Mark the point as sent now, because the app may be closed before the response arrives.
  store.dispatch(updateSentPoints({ seriesId, known, isUnsent: false }))

  const body: CompleteBody = {
    currentEpisodeId: point.currentEpisodeId,
    currentEpisodeNumber: point.currentEpisodeNumber ?? 0,
    currentPosition: point.currentPosition,
    // Until the clip of a new episode has loaded, the stored duration is the previous episode's.
    currentDuration: point.currentPosition > 0 ? point.currentDuration : undefined,
    isCompleted: point.isCompleted,
    branchId: progress.branchId,
    branchName: progress.branchName,
    seriesSlug: progress.seriesSlug ?? '',
  }
  let isReceived = false
  try {
    const options = { viewerId, fetchOptions: { cache: 'no-cache' }, timeoutMs: REPORT_TIMEOUT_MS } as const
    isReceived = !isTemporaryFailure(await route.mutate({ params: { seriesId }, body, ...options }))
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
  }
  if (isReceived) {
    inFlight.delete(point)
  } else {
    setTimeout(() => inFlight.delete(point), MAX_LATE_ARRIVAL_MS)
    setNextEvent(seriesId, eventType)
  }

  const latest = getProgress(seriesId)
  // Another viewer has signed in, so `latest` is their progress.
  if (!latest || !listReported(latest).includes(point)) return true
  const [confirmed] = listReported(latest)
  // The service has already confirmed a later point, but may have replaced it with this one.
  const isOvertaken = ![point, ...earlier].some((one) => one === confirmed)
  const isDone = isReceived && !isOvertaken
  store.dispatch(
    updateSentPoints({
      seriesId,
      known: isDone ? [point, ...listInFlight(latest)] : listReported(latest),
      isUnsent: latest.isUnsent || !isDone,
    }),
  )
  return isDone
}

export const isCurrent = () => store.getState().session.progressStatus === 'current'

/** The running call of `sendProgress` for each series. */
const calls = new Map<number, Promise<boolean>>()
export const isSending = (seriesId: number) => calls.has(seriesId)

async function sendUntilReplaced(seriesId: number, isReplaced: () => boolean) {
  // The end of an episode and the start of the next one are stored at the same moment. Only send the latter.
  await Promise.resolve()
  let isReceived = true
  while (isReceived && isCurrent() && !isReplaced()) {
    const progress = getProgress(seriesId)
    if (!progress?.isUnsent) break
    isReceived = await send(seriesId, progress)
  }
  if (!isReplaced()) calls.delete(seriesId)
  return isReceived && isCurrent()
}

/**
 * Sends the unsent progress of a series, and then what the viewer has watched in the meantime. Resolves to false if a
 * report has failed, or if the service may have newer progress, which must be merged first.
 *
 * Waits for the response to the previous report, because the service could handle two reports in the wrong order: a
 * finished series would become unfinished again. An urgent call doesn't wait, because that response may never arrive.
 */
export function sendProgress(seriesId: number, isUrgent = AppState.currentState === 'background') {
  const running = calls.get(seriesId)
  if (running && !isUrgent) return running
  const call: Promise<boolean> = sendUntilReplaced(seriesId, () => calls.get(seriesId) !== call)
  calls.set(seriesId, call)
  return call
}

/** The series that was watched last comes last, because "Continue Watching" starts with the last one that arrives. */
export const listUnsent = () =>
  Object.entries(store.getState().seriesProgress)
    .filter(([, { isUnsent }]) => isUnsent)
    .sort(([, one], [, other]) => Date.parse(one.updatedAt) - Date.parse(other.updatedAt))
    .map(([seriesId]) => Number(seriesId))

/** Calls `sendProgress` for each series with unsent progress. */
export async function sendAllProgress(isUrgent?: boolean) {
  const results = await Promise.all(listUnsent().map((seriesId) => sendProgress(seriesId, isUrgent)))
  return !results.includes(false) && isCurrent()
}

export const isEverythingReceived = () =>
  Object.values(store.getState().seriesProgress).every(
    (progress) => !progress.isUnsent && listInFlight(progress).length === 0,
  )
