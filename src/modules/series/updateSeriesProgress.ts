import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import type { Answer } from '@/client/readAnswer'
import { api } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateUserProfile } from '@/modules/crm'
import { setIsUnsent, updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

export interface SeriesProgressReport {
  /** An episode became the current one, or tells its position while it plays. */
  eventType: 'series-progress' | 'episode-position'
  seriesId: number
  seriesSlug: string
  currentEpisodeId: number
  currentEpisodeNumber: number
  /** In ms, as is the duration. */
  currentPosition: number
  currentDuration?: number
  branchId: number
  branchName: string
  isCompleted?: boolean
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

type ProgressRoute = typeof api.v3.series.progress.update | typeof api.v3.series.progress.position.update

/** Tells the service, and marks what the device holds when that did not arrive. */
async function send(route: ProgressRoute, seriesId: number, body: SeriesProgressBody) {
  let isUnsent = true
  try {
    const { status }: Answer = await route.mutate({
      params: { seriesId },
      body,
      fetchOptions: { cache: 'no-cache' },
    })
    // A refusal counts as told: it would be the same the next time.
    isUnsent = status === 401 || status >= 500
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
  }
  const held = store.getState().seriesProgress[seriesId]
  const isLatest =
    held?.currentEpisodeId === body.currentEpisodeId &&
    held.currentPosition === Math.round(body.currentPosition)
  if (isLatest && isUnsent !== Boolean(held.isUnsent)) store.dispatch(setIsUnsent({ seriesId, isUnsent }))
}

export function sendAgain(seriesId: number, held: SeriesProgress) {
  void send(api.v3.series.progress.update, seriesId, {
    branchId: held.branchId,
    branchName: held.branchName,
    currentEpisodeId: held.currentEpisodeId,
    currentEpisodeNumber: held.currentEpisodeNumber ?? 0,
    currentPosition: held.currentPosition,
    currentDuration: held.currentDuration,
    seriesSlug: held.seriesSlug ?? '',
    isCompleted: held.isCompleted,
  })
}

/** False where the device knows no more than a choice, or what was begun without asking the service. */
export const isPlaceFounded = (held: SeriesProgress | undefined) =>
  held !== undefined && held.currentEpisodeId >= 0 && !held.isTentative

/** Keeps the progress on the device at once; resolves when the service has answered or can't be reached. */
export async function saveSeriesProgress(report: SeriesProgressReport) {
  const { eventType, seriesId, metadataTestVariantId, metadataTestVariantName, ...body } = report
  // The branch of an item that only stands in for the playlist until that is loaded.
  if (body.branchId < 0) return

  // The viewer may have been elsewhere since: until the service has told, nothing overwrites that.
  const { session, seriesProgress } = store.getState()
  const isUntold = !session.isProgressTold
  const held = seriesProgress[seriesId]
  const isFounded = isPlaceFounded(held)
  store.dispatch(
    updateLocalSeriesProgress({
      seriesId,
      seriesSlug: body.seriesSlug,
      newProgress: {
        currentEpisodeId: body.currentEpisodeId,
        currentEpisodeNumber: body.currentEpisodeNumber,
        currentPosition: Math.round(body.currentPosition),
        ...(body.currentDuration ? { currentDuration: body.currentDuration } : undefined),
        branchId: body.branchId,
        branchName: body.branchName,
        seriesSlug: body.seriesSlug,
        isCompleted: body.isCompleted ?? false,
        // Unlike a localised text it can be read back whatever the language.
        updatedAt: new Date().toString(),
        metadataTestVariantId,
        metadataTestVariantName,
        isTentative: isUntold && !isFounded,
        wentOnFrom: isUntold && isFounded ? (held?.wentOnFrom ?? held) : undefined,
        ...(isUntold ? { isUnsent: true } : undefined),
      },
    }),
  )

  const { update, position } = api.v3.series.progress
  const route = eventType === 'episode-position' ? position.update : update
  if (route === update) {
    void updateUserProfile({ lastActiveSeries: seriesId, lastActive: new Date().toISOString() })
  }
  if (!isUntold) await send(route, seriesId, body)
}

/** Reports how far the viewer is. Never fails and never waits for the service. */
export function updateSeriesProgress(report: SeriesProgressReport) {
  void saveSeriesProgress(report)
}
