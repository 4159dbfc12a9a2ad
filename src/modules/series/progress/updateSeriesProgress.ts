import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateUserProfile } from '@/modules/crm'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { markWatched } from './exchange'
import { sendNewProgress } from './syncProgress'

export interface SeriesProgressReport extends SeriesProgressBody {
  /** "series-progress" if the viewer has opened an episode, "episode-position" if only the position has changed. */
  eventType: 'series-progress' | 'episode-position'
  seriesId: number
  /** The variant of the cover test. If a report has none, the stored variant is removed. */
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

/** Stores the progress immediately. Resolves when the service has responded or can't be reached. */
export async function saveSeriesProgress(report: SeriesProgressReport) {
  const { eventType, seriesId, currentDuration, ...progress } = report
  // The branch is -1 until the playlist has loaded. The service doesn't accept progress without a branch.
  if (progress.branchId < 0) return

  const stored = store.getState().seriesProgress[seriesId]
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
        ...markWatched(stored, eventType === 'series-progress'),
      },
    }),
  )

  if (eventType === 'series-progress') {
    void updateUserProfile({ lastActiveSeries: seriesId, lastActive: new Date().toISOString() })
  }
  await sendNewProgress()
}

/** Stores and reports the viewer's progress. Never throws, and returns without waiting for the service. */
export function updateSeriesProgress(report: SeriesProgressReport) {
  void saveSeriesProgress(report)
}
