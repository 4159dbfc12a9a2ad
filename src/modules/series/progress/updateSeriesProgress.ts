import { AppState } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { isTemporaryFailure } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { ResumePoint, SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateUserProfile } from '@/modules/crm'
import { updateLocalSeriesProgress, updateSentPoints } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { isSamePoint, listReported, toResumePoint } from './resumePoint'

export interface SeriesProgressReport extends SeriesProgressBody {
  /** "series-progress" if the viewer has opened an episode, "episode-position" if only the position has changed. */
  eventType: 'series-progress' | 'episode-position'
  seriesId: number
  /** The variant of the cover test. If a report has none, the stored variant is removed. */
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

type ProgressRoute = typeof api.v3.series.progress.update | typeof api.v3.series.progress.position.update

/** Maximum length of `SeriesProgress.known`. Without a limit, this list would grow with each failed report. */
const MAX_REPORTED_POINTS = 20

const getProgress = (seriesId: number) => store.getState().seriesProgress[seriesId]

/** Resume points that were sent to the service, but have no response yet. */
const inFlight = new Set<ResumePoint>()

export const listInFlight = (progress: SeriesProgress | undefined) =>
  listReported(progress).filter((point) => inFlight.has(point))

async function send(route: ProgressRoute, seriesId: number) {
  const progress = getProgress(seriesId)
  // While this report was waiting, the previous one may already have sent the latest position.
  if (!progress || (route === api.v3.series.progress.position.update && !progress.isUnsent)) return

  const point = toResumePoint(progress)
  const earlier = listReported(progress)
  const known = [...earlier, point].filter((_, i, { length }) => i === 0 || i > length - MAX_REPORTED_POINTS)
  inFlight.add(point)
  // Mark the point as sent now, because the app may be closed before the response arrives. If an earlier report has
  // failed, keep the point marked as unsent until the service responds.
  const hasFailedBefore = earlier.slice(1).some((one) => !inFlight.has(one))
  store.dispatch(updateSentPoints({ seriesId, known, isUnsent: hasFailedBefore }))

  const body: SeriesProgressBody = {
    ...point,
    // Until the clip of a new episode has loaded, the stored duration is the previous episode's.
    currentDuration: point.currentPosition > 0 ? point.currentDuration : undefined,
    currentEpisodeNumber: point.currentEpisodeNumber ?? 0,
    branchId: progress.branchId,
    branchName: progress.branchName,
    seriesSlug: progress.seriesSlug ?? '',
  }
  let isReceived = false
  try {
    const fetchOptions = { cache: 'no-cache' } as const
    isReceived = !isTemporaryFailure(await route.mutate({ params: { seriesId }, body, fetchOptions }))
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
  }
  inFlight.delete(point)

  const latest = getProgress(seriesId)
  if (!latest) return
  const isOverwritten = (one: ResumePoint) => isReceived && earlier.includes(one) && !inFlight.has(one)
  store.dispatch(
    updateSentPoints({
      seriesId,
      known: listReported(latest).filter((one) => !isOverwritten(one)),
      isUnsent: isSamePoint(latest, point) ? !isReceived : latest.isUnsent,
    }),
  )
}

const lastReports = new Map<number, { progressRound: number; isDone: Promise<void> }>()
const MAX_QUEUED_MS = 10_000

/** Waits for the previous report of the series. Otherwise the older one could arrive last and replace the newer one. */
function sendInOrder(route: ProgressRoute, seriesId: number) {
  const queuedAt = performance.now()
  const { progressRound } = store.getState().session
  const previous = lastReports.get(seriesId)
  // Don't wait in the background, where the system may close the app before the previous response arrives.
  const mustWait = previous?.progressRound === progressRound && AppState.currentState !== 'background'
  const isDone = (mustWait ? previous.isDone : Promise.resolve()).then(() => {
    // Don't send a report that has waited too long, because the viewer may have watched on another device since.
    // `refreshSeriesProgress` sends the progress later, after merging it with the service's.
    const isOutdated =
      performance.now() - queuedAt > MAX_QUEUED_MS || store.getState().session.progressRound !== progressRound
    if (!isOutdated) return send(route, seriesId)
  })
  lastReports.set(seriesId, { progressRound, isDone })
  return isDone
}

export const listUnsent = () =>
  Object.entries(store.getState().seriesProgress).filter(([, { isUnsent }]) => isUnsent)

/** Resolves when each request has a response or has failed. */
export const sendUnsentProgress = () =>
  Promise.all(listUnsent().map(([seriesId]) => sendInOrder(api.v3.series.progress.update, Number(seriesId))))

/** Stores the progress immediately. Resolves when the service has responded or can't be reached. */
export async function saveSeriesProgress(report: SeriesProgressReport) {
  const { eventType, seriesId, currentDuration, ...progress } = report
  // The branch is -1 until the playlist has loaded. The service doesn't accept progress without a branch.
  if (progress.branchId < 0) return

  store.dispatch(
    updateLocalSeriesProgress({
      seriesId,
      seriesSlug: progress.seriesSlug,
      newProgress: {
        metadataTestVariantId: undefined,
        metadataTestVariantName: undefined,
        ...progress,
        ...(currentDuration ? { currentDuration } : undefined),
        currentPosition: Math.round(progress.currentPosition),
        isCompleted: progress.isCompleted ?? false,
        // Not localised, so that `Date.parse` accepts it.
        updatedAt: new Date().toString(),
        known: listReported(getProgress(seriesId)),
        isUnsent: true,
      },
    }),
  )

  const { update, position } = api.v3.series.progress
  const route = eventType === 'episode-position' ? position.update : update
  if (route === update) {
    void updateUserProfile({ lastActiveSeries: seriesId, lastActive: new Date().toISOString() })
  }
  if (store.getState().session.progressStatus === 'current') await sendInOrder(route, seriesId)
}

/** Stores and reports the viewer's progress. Never throws, and returns without waiting for the service. */
export function updateSeriesProgress(report: SeriesProgressReport) {
  void saveSeriesProgress(report)
}
