import type { ResumePoint, SeriesProgress } from '@/contract/records/progress'

/**
 * All rules for where a viewer resumes a series.
 *
 * The service stores one resume point per series, and each device has a copy. If the viewer may have watched on another
 * device, the app requests the service's point before it reports its own, and compares it with those it has reported:
 *
 * - The service has a point from this device: the viewer has only watched here, so the device's copy is up to date.
 * - The service has any other point: the viewer has watched on another device, and resumes there.
 * - The viewer has watched on both devices since: they resume at the further point.
 */

const noPoint: ResumePoint = { currentEpisodeId: -1, currentPosition: 0 }

/** The player keeps playing while it requests newer progress, so playback up to this time doesn't count as watching. */
const MAX_AUTOPLAY_MS = 10_000

/** Returns how far the service may have rounded this position. Some services only store whole seconds. */
const getRoundingMs = ({ currentPosition }: ResumePoint) => (currentPosition % 1000 === 0 ? 1000 : 100)

export function isSamePoint(one: ResumePoint = noPoint, other: ResumePoint = noPoint) {
  // Ignore the position of a finished series, because not all services store the same one.
  if (one.isCompleted || other.isCompleted) return Boolean(one.isCompleted && other.isCompleted)
  return (
    one.currentEpisodeId === other.currentEpisodeId &&
    Math.abs(one.currentPosition - other.currentPosition) < Math.max(getRoundingMs(one), getRoundingMs(other))
  )
}

export const toResumePoint = (progress: ResumePoint = noPoint): ResumePoint => ({
  currentEpisodeId: progress.currentEpisodeId,
  currentEpisodeNumber: progress.currentEpisodeNumber,
  currentPosition: progress.currentPosition,
  currentDuration: progress.currentDuration,
  isCompleted: progress.isCompleted,
})

/** Returns the last point that the service has confirmed, and all others that it may have received instead. */
export function listReported(progress: SeriesProgress | undefined): ResumePoint[] {
  return progress?.known ?? [toResumePoint(progress?.isUnsent ? undefined : progress)]
}

/** Returns the playing time between two points. Infinite if they are more than one episode apart. */
function getPlayingTimeMs(from: ResumePoint, to: ResumePoint) {
  // A finished series is stored at the start of its last episode, which the viewer has watched to the end.
  const position = to.isCompleted ? to.currentDuration || Number.POSITIVE_INFINITY : to.currentPosition
  if (from.currentEpisodeId === to.currentEpisodeId) return position - from.currentPosition
  const isNextEpisode = to.currentEpisodeNumber === (from.currentEpisodeNumber ?? Number.NaN) + 1
  if (!from.currentDuration || !isNextEpisode) return Number.POSITIVE_INFINITY
  return from.currentDuration - from.currentPosition + position
}

function isFurther(one: ResumePoint, other: ResumePoint) {
  if (one.isCompleted || other.isCompleted) return !other.isCompleted
  const episodes = (one.currentEpisodeNumber ?? 0) - (other.currentEpisodeNumber ?? 0)
  return episodes > 0 || (episodes === 0 && one.currentPosition > other.currentPosition)
}

interface NewPoint {
  /** The device's progress before and after the response. */
  before: SeriesProgress | undefined
  stored: SeriesProgress | undefined
}

/** Whether an open player is already past a new point. False if the viewer has gone back on the other device. */
export function hasPassed(shown: ResumePoint, { before, stored }: NewPoint) {
  if (!stored || stored.isCompleted || stored.currentEpisodeId !== shown.currentEpisodeId) return false
  const [agreed = noPoint] = listReported(before)
  return !isFurther(agreed, stored) && stored.currentPosition <= shown.currentPosition
}

export interface Versions {
  /** The progress that the device stores now. `deviceAtRequest` is what it stored when the request was sent. */
  device: SeriesProgress | undefined
  deviceAtRequest: SeriesProgress | undefined
  service: SeriesProgress | undefined
}

/** Whether the viewer resumes at the device's point, not at the service's: see the cases at the top of this file. */
export function resumesHere({ device, deviceAtRequest, service }: Versions) {
  const reported = listReported(deviceAtRequest)
  const hasWatchedElsewhere = !reported.some((point) => isSamePoint(point, service))
  if (!hasWatchedElsewhere) return device !== deviceAtRequest || !isSamePoint(device, service)

  const [agreed] = reported
  // After a failed report, the next one is probably lost as well if the app was closed before its response.
  const isMissing = device?.isUnsent || device?.isDoubtful
  const hasWatchedHere = isMissing && (!agreed || getPlayingTimeMs(agreed, device) > MAX_AUTOPLAY_MS)
  if (!hasWatchedHere) return false

  return !service || !isFurther(service, device)
}
