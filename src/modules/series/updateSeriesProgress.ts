import { AppState } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { isTemporaryFailure } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { Place, SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateUserProfile } from '@/modules/crm'
import { updateLocalSeriesProgress, updateSentPlaces } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { isSamePlace, listReported, toPlace } from './place'

export interface SeriesProgressReport {
  /** An episode became the current one, or its position changed. */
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

/** Failed reports add to the stored places, as the service may have received them. */
const MAX_REPORTED_PLACES = 20

const getProgress = (seriesId: number) => store.getState().seriesProgress[seriesId]

/** Reported without a response yet: the service may receive these after it has returned its progress. */
const inFlight = new Set<Place>()

export const listInFlight = (progress: SeriesProgress | undefined) =>
  listReported(progress).filter((place) => inFlight.has(place))

async function send(route: ProgressRoute, seriesId: number) {
  const progress = getProgress(seriesId)
  // An earlier report has waited as well, and included this place.
  if (!progress || (route === api.v3.series.progress.position.update && !progress.isUnsent)) return

  const place = toPlace(progress)
  const earlier = listReported(progress)
  const known = [...earlier, place].filter((_, i, { length }) => i === 0 || i > length - MAX_REPORTED_PLACES)
  inFlight.add(place)
  // Counts as received unless an earlier report has failed: an app that is closed never gets the response.
  const hasFailedBefore = earlier.slice(1).some((one) => !inFlight.has(one))
  store.dispatch(updateSentPlaces({ seriesId, known, isUnsent: hasFailedBefore }))

  const body: SeriesProgressBody = {
    branchId: progress.branchId,
    branchName: progress.branchName,
    currentEpisodeId: progress.currentEpisodeId,
    currentEpisodeNumber: progress.currentEpisodeNumber ?? 0,
    currentPosition: progress.currentPosition,
    currentDuration: progress.currentDuration,
    seriesSlug: progress.seriesSlug ?? '',
    isCompleted: progress.isCompleted,
  }
  let isReceived = false
  try {
    const fetchOptions = { cache: 'no-cache' } as const
    isReceived = !isTemporaryFailure(await route.mutate({ params: { seriesId }, body, fetchOptions }))
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
  }
  inFlight.delete(place)

  const latest = getProgress(seriesId)
  if (!latest) return
  const isReplaced = (one: Place) => isReceived && earlier.includes(one) && !inFlight.has(one)
  const left = listReported(latest).filter((one) => !isReplaced(one))
  const isUnsent = isSamePlace(latest, place) ? !isReceived : latest.isUnsent
  store.dispatch(updateSentPlaces({ seriesId, known: left, isUnsent }))
}

const lastReports = new Map<number, { round: number; isDone: Promise<void> }>()
const MAX_DELAY_MS = 10_000

/** Sends the stored progress after the last report of the same series: the service stores what it handles last. */
function sendInOrder(route: ProgressRoute, seriesId: number) {
  const queuedAt = performance.now()
  const round = store.getState().session.progressRound
  const last = lastReports.get(seriesId)
  // An app in the background may be closed before it gets a response.
  const mustWait = last?.round === round && AppState.currentState !== 'background'
  const isDone = (mustWait ? last.isDone : Promise.resolve()).then(() => {
    // If the viewer may have watched on another device by now, the progress stays unsent until the service is asked.
    const isOutdated = performance.now() - queuedAt > MAX_DELAY_MS
    if (!isOutdated && round === store.getState().session.progressRound) return send(route, seriesId)
  })
  lastReports.set(seriesId, { round, isDone })
  return isDone
}

export const listUnsent = () =>
  Object.entries(store.getState().seriesProgress).filter(([, { isUnsent }]) => isUnsent)

/** Resolves when each request has a response or has failed. */
export const sendUnsentProgress = () =>
  Promise.all(listUnsent().map(([seriesId]) => sendInOrder(api.v3.series.progress.update, Number(seriesId))))

/** Stores the progress immediately; resolves when the service has responded or can't be reached. */
export async function saveSeriesProgress(report: SeriesProgressReport) {
  const { eventType, seriesId, metadataTestVariantId, metadataTestVariantName, ...body } = report
  // The branch of a placeholder item, which is shown until the playlist has loaded.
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
        seriesSlug: body.seriesSlug,
        isCompleted: body.isCompleted ?? false,
        // Unlike a localised text it can be parsed in any language.
        updatedAt: new Date().toString(),
        metadataTestVariantId,
        metadataTestVariantName,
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

/** Reports how far the viewer is. Never fails and never waits for the service. */
export function updateSeriesProgress(report: SeriesProgressReport) {
  void saveSeriesProgress(report)
}
