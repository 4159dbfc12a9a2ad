import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { isTemporaryFailure } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateReport } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { isSamePoint, listDelayed, listReported, toResumePoint } from './resumePoint'

export const TIMEOUT_MS = 10_000
/**
 * After this number of failures, a series is only reported again if the viewer watches on or the service returns other
 * progress.
 */
export const MAX_FAILED_REPORTS = 5

/** All fields are required, so that `toBody` can't forget a new one. */
type CompleteBody = { [Field in keyof Required<SeriesProgressBody>]: SeriesProgressBody[Field] }

const toBody = (progress: SeriesProgress): CompleteBody => ({
  currentEpisodeId: progress.currentEpisodeId,
  currentEpisodeNumber: progress.currentEpisodeNumber ?? 0,
  currentPosition: progress.currentPosition,
  // Until the clip of a new episode has loaded, the stored duration is the previous episode's.
  currentDuration: progress.currentPosition > 0 ? progress.currentDuration : undefined,
  isCompleted: progress.isCompleted,
  branchId: progress.branchId,
  branchName: progress.branchName,
  seriesSlug: progress.seriesSlug ?? '',
})

/** Resolves to false if the service may accept the same report later. */
async function request(seriesId: number, body: CompleteBody, hasOpenedEpisode: boolean) {
  const { update, position } = api.v3.series.progress
  const route = hasOpenedEpisode ? update : position.update
  const viewerId = store.getState().user.userId
  const options = { viewerId, fetchOptions: { cache: 'no-cache' }, timeoutMs: TIMEOUT_MS } as const
  try {
    return !isTemporaryFailure(await route.mutate({ params: { seriesId }, body, ...options }))
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
    return false
  }
}

/** Sends the progress of a series. Resolves to the number of its reports that have failed in a row. */
export async function sendProgress(seriesId: number) {
  const progress = store.getState().seriesProgress[seriesId]
  if (!progress) return 0
  // Progress from an earlier version of the app lacks this field.
  const { hasOpenedEpisode = true } = progress
  const point = { ...toResumePoint(progress), sentAt: Date.now() }
  const known = [...listReported(progress), point]
  // Mark the point as sent now, because the app may be closed before the response arrives.
  store.dispatch(updateReport({ seriesId, known, isUnsent: false }))
  const isReceived = await request(seriesId, toBody(progress), hasOpenedEpisode)

  const latest = store.getState().seriesProgress[seriesId]
  // Another viewer has signed in, so `latest` is their progress.
  if (!latest?.known?.includes(point)) return 0
  if (!isReceived) {
    const failedReports = (latest.failedReports ?? 0) + (latest.isDoubtful ? 0 : 1)
    const isUnsent = latest.isUnsent || failedReports < MAX_FAILED_REPORTS
    store.dispatch(updateReport({ seriesId, failedReports, isUnsent, isDoubtful: true }))
    return failedReports
  }
  const isOvertaken = latest.known[0] !== known[0]
  if (isOvertaken && !latest.isUnsent && !isSamePoint(latest, point)) {
    // The service has responded to a later request first, and may have replaced the latest point with this one.
    store.dispatch(updateReport({ seriesId, isUnsent: true, isDoubtful: true }))
    return 0
  }
  const isOpeningReceived = hasOpenedEpisode && latest.currentEpisodeId === progress.currentEpisodeId
  store.dispatch(
    updateReport({
      seriesId,
      known: [toResumePoint(point), ...listDelayed(latest).filter((other) => other !== point)],
      hasOpenedEpisode: latest.hasOpenedEpisode && !isOpeningReceived,
      failedReports: 0,
      isDoubtful: false,
    }),
  )
  return 0
}
