import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { api } from '@/client/serviceClient'
import { updateUserProfile } from '@/modules/crm'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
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

/** Keeps the progress on the device at once; resolves when the service has answered or can't be reached. */
export async function saveSeriesProgress(report: SeriesProgressReport) {
  const { eventType, seriesId, metadataTestVariantId, metadataTestVariantName, ...body } = report
  // The branch of an item that only stands in for the playlist until that is loaded.
  if (body.branchId < 0) return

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
        isCompleted: body.isCompleted ?? false,
        // Unlike a localised text it can be read back whatever the language.
        updatedAt: new Date().toString(),
        metadataTestVariantId,
        metadataTestVariantName,
      },
    }),
  )

  const { update, position } = api.v3.series.progress
  const route = eventType === 'episode-position' ? position.update : update
  if (route === update) {
    void updateUserProfile({ lastActiveSeries: seriesId, lastActive: new Date().toISOString() })
  }
  try {
    await route.mutate({ params: { seriesId }, body, fetchOptions: { cache: 'no-cache' } })
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
  }
}

/** Reports how far the viewer is. Never fails and never waits for the service. */
export function updateSeriesProgress(report: SeriesProgressReport) {
  void saveSeriesProgress(report)
}
