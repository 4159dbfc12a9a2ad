import type { ResumePoint, SeriesProgress } from '@/contract/records/progress'

/**
 * All rules for where a viewer resumes a series.
 *
 * The service stores one resume point per series, and each device has a copy. A device that may have missed something
 * asks the service before it reports anything, and compares the response with what it has reported:
 *
 * - The service has a point from this device: the viewer has only watched here. The device's copy is right.
 * - The service has any other point: the viewer has watched on another device, and resumes there.
 * - The viewer has watched on both devices since: they resume at the further point.
 *
 * A player that is already open moves to the new point, unless the viewer has chosen an episode or a position in it, or
 * has just watched past that point.
 */

const noPoint: ResumePoint = { currentEpisodeId: -1, currentPosition: 0 }

/** While the service is asked, an open player continues. Up to this long, that doesn't count as watching. */
const MAX_AUTOPLAY_MS = 10_000

/** Services may round positions, some of them to seconds. */
const getRoundingMs = ({ currentPosition }: ResumePoint) => (currentPosition % 1000 === 0 ? 1000 : 100)

export function isSamePoint(
  one: ResumePoint = noPoint,
  other: ResumePoint = noPoint,
  toleranceMs = Math.max(getRoundingMs(one), getRoundingMs(other)),
) {
  // Services store different positions for a finished series.
  if (one.isCompleted || other.isCompleted) return Boolean(one.isCompleted && other.isCompleted)
  return (
    one.currentEpisodeId === other.currentEpisodeId &&
    Math.abs(one.currentPosition - other.currentPosition) < toleranceMs
  )
}

export const toResumePoint = (progress: ResumePoint = noPoint): ResumePoint => ({
  currentEpisodeId: progress.currentEpisodeId,
  currentEpisodeNumber: progress.currentEpisodeNumber,
  currentPosition: progress.currentPosition,
  currentDuration: progress.currentDuration,
  isCompleted: progress.isCompleted,
})

/** The points that the service may have from this device. The first one is the last that both agreed on. */
export function listReported(progress: SeriesProgress | undefined): ResumePoint[] {
  if (progress?.known) return progress.known
  return progress?.isUnsent ? [] : [toResumePoint(progress)]
}

/** The time that a player needs from one point to a later one. Infinite if they are more than an episode apart. */
function getPlayingTimeMs(from: ResumePoint, to: ResumePoint) {
  const isSameEpisode = from.currentEpisodeId === to.currentEpisodeId
  if (isSameEpisode && !to.isCompleted) return to.currentPosition - from.currentPosition
  const isNextEpisode = to.currentEpisodeNumber === (from.currentEpisodeNumber ?? Number.NaN) + 1
  if (!from.currentDuration || !(isSameEpisode || isNextEpisode)) return Number.POSITIVE_INFINITY
  return from.currentDuration - from.currentPosition + (isSameEpisode ? 0 : to.currentPosition)
}

function isFurther(one: SeriesProgress, other: SeriesProgress) {
  if (one.isCompleted || other.isCompleted) return !other.isCompleted
  const episodes = (one.currentEpisodeNumber ?? 0) - (other.currentEpisodeNumber ?? 0)
  return episodes > 0 || (episodes === 0 && one.currentPosition > other.currentPosition)
}

interface Versions {
  /** What the device has stored, now and when it sent the request. */
  device: SeriesProgress | undefined
  deviceAtRequest: SeriesProgress | undefined
  service: SeriesProgress | undefined
  /** Reported without a response yet: the service may receive these after it has returned its progress. */
  inFlight?: ResumePoint[]
}

/** The progress in one series that the device stores once the service has responded. */
export function mergeProgress(versions: Versions): SeriesProgress | undefined {
  const { device, deviceAtRequest, service, inFlight = [] } = versions
  const reported = listReported(deviceAtRequest)
  const [agreed] = reported
  const hasWatchedElsewhere = !reported.some((point) => isSamePoint(point, service))
  const hasWatchedHere = device?.isUnsent && (!agreed || getPlayingTimeMs(agreed, device) > MAX_AUTOPLAY_MS)
  const isDeviceRight = hasWatchedElsewhere
    ? hasWatchedHere && !(service && isFurther(service, device))
    : device !== deviceAtRequest || !isSamePoint(device, service)
  const merged = isDeviceRight ? device : service
  return (
    merged && {
      ...merged,
      isAutoUnlock: mergeSetting('isAutoUnlock', versions),
      countdownExpiresAt: mergeSetting('countdownExpiresAt', versions),
      known: [toResumePoint(service), ...inFlight],
      isUnsent: !isSamePoint(merged, service),
    }
  )
}

/** The device stores these only after the service has accepted them, so a change since the request is newer. */
function mergeSetting<Field extends 'isAutoUnlock' | 'countdownExpiresAt'>(
  field: Field,
  { device, deviceAtRequest, service }: Versions,
) {
  const own = device?.[field] ?? null
  return service && own === (deviceAtRequest?.[field] ?? null) ? service[field] : own
}

interface OpenPlayer {
  shown: ResumePoint
  /** The last point that the player has reported. */
  reported: ResumePoint | undefined
  /** The viewer has chosen where to watch: with a link, a swipe, the episode list or the slider. */
  hasChosen: boolean
  hasJustOpened: boolean
}

/** What an open player does when the stored progress may have changed. "report" stores what it shows again. */
export function reactToProgress(
  stored: ResumePoint,
  { shown, reported, hasChosen, hasJustOpened }: OpenPlayer,
): 'ignore' | 'report' | 'stop reporting' | 'reopen' {
  if (isSamePoint(stored, reported)) return 'ignore'
  if (hasChosen) return 'report'
  if (hasJustOpened) return 'reopen'
  // A viewer who has finished the series elsewhere may still look at this episode.
  if (stored.isCompleted) return 'stop reporting'
  const hasPassed =
    stored.currentEpisodeId === shown.currentEpisodeId && stored.currentPosition <= shown.currentPosition
  return hasPassed ? 'report' : 'reopen'
}
