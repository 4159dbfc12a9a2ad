import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import type { Answer } from '@/client/readAnswer'
import { api } from '@/client/serviceClient'
import type { Place, SeriesProgress } from '@/contract/records/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import { updateUserProfile } from '@/modules/crm'
import { updateLocalSeriesProgress, updateSentPlaces } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { isSamePlace, listKnown, toPlace } from './place'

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

/** Without a line there are more and more. */
const MOST_KNOWN = 20

/** Without an answer yet: the service may still get them after later ones. */
const underWay = new Set<Place>()

export const listUnderWay = (held: SeriesProgress | undefined) =>
  listKnown(held).filter((place) => underWay.has(place))

/** Any other answer would be the same the next time. */
export const hasFailed = ({ status }: Answer) => [401, 408, 429].includes(status) || status >= 500

const getHeld = (seriesId: number) => store.getState().seriesProgress[seriesId]

async function send(route: ProgressRoute, seriesId: number, body: SeriesProgressBody) {
  const place = toPlace(body)
  const earlier = listKnown(getHeld(seriesId))
  const replaced = earlier.filter((known) => !underWay.has(known))
  const known = [...earlier, place].filter((_, i, { length }) => i === 0 || i > length - MOST_KNOWN)
  underWay.add(place)
  // As sent, it counts as heard: whoever closes the app gets no answer.
  store.dispatch(updateSentPlaces({ seriesId, known, isUnsent: false }))

  let isHeard = false
  try {
    const fetchOptions = { cache: 'no-cache' } as const
    isHeard = !hasFailed(await route.mutate({ params: { seriesId }, body, fetchOptions }))
  } catch (error) {
    sendErrorToSentry({ name: 'UpdateRemoteProgressError', error, context: { extra: { ...body } } })
  }
  underWay.delete(place)

  const held = getHeld(seriesId)
  if (!held) return
  if (isHeard) {
    const left = listKnown(held).filter((one) => !replaced.includes(one))
    store.dispatch(updateSentPlaces({ seriesId, known: left }))
  } else if (isSamePlace(held, place)) store.dispatch(updateSentPlaces({ seriesId, isUnsent: true }))
}

const sendAgain = (seriesId: number, held: SeriesProgress) =>
  send(api.v3.series.progress.update, seriesId, {
    branchId: held.branchId,
    branchName: held.branchName,
    currentEpisodeId: held.currentEpisodeId,
    currentEpisodeNumber: held.currentEpisodeNumber ?? 0,
    currentPosition: held.currentPosition,
    currentDuration: held.currentDuration,
    seriesSlug: held.seriesSlug ?? '',
    isCompleted: held.isCompleted,
  })

export const listUnsent = () =>
  Object.entries(store.getState().seriesProgress).filter(([, { isUnsent }]) => isUnsent)

/** Resolves when all of it has an answer or has failed. */
export const sendUnsentProgress = () =>
  Promise.all(listUnsent().map(([seriesId, held]) => sendAgain(Number(seriesId), held)))

/** Keeps the progress on the device at once; resolves when the service has answered or can't be reached. */
export async function saveSeriesProgress(report: SeriesProgressReport) {
  const { eventType, seriesId, metadataTestVariantId, metadataTestVariantName, ...body } = report
  // The branch of an item that only stands in for the playlist until that is loaded.
  if (body.branchId < 0) return

  // The viewer may have been elsewhere: until the service has told, nothing overwrites that.
  const { isProgressTold } = store.getState().session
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
        known: listKnown(getHeld(seriesId)),
        isUnsent: true,
      },
    }),
  )

  const { update, position } = api.v3.series.progress
  const route = eventType === 'episode-position' ? position.update : update
  if (route === update) {
    void updateUserProfile({ lastActiveSeries: seriesId, lastActive: new Date().toISOString() })
  }
  if (isProgressTold) await send(route, seriesId, body)
}

/** Reports how far the viewer is. Never fails and never waits for the service. */
export function updateSeriesProgress(report: SeriesProgressReport) {
  void saveSeriesProgress(report)
}
