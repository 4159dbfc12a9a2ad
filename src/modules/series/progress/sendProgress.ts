import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { isTemporaryFailure } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateReport } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { hasReport, markFailed, markReceived, markSent } from './exchange'

export const TIMEOUT_MS = 10_000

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
async function request(seriesId: number, progress: SeriesProgress) {
  const { update, position } = api.v3.series.progress
  // Progress from an earlier version of the app lacks this field.
  const { hasOpenedEpisode = true } = progress
  const route = hasOpenedEpisode ? update : position.update
  const body = toBody(progress)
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
  const readStored = () => store.getState().seriesProgress[seriesId]
  const progress = readStored()
  if (!progress) return 0
  const sent = markSent(progress)
  // Store this before the response arrives, because the app may be closed until then.
  store.dispatch(updateReport({ seriesId, progress: sent }))
  const isReceived = await request(seriesId, progress)

  const latest = readStored()
  // Another viewer has signed in, so `latest` is their progress.
  if (!latest || !hasReport(latest, sent)) return 0
  const changed = isReceived ? markReceived(latest, sent) : markFailed(latest)
  store.dispatch(updateReport({ seriesId, progress: changed }))
  return changed.failedReports ?? 0
}
