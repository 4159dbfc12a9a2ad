import type { Place, SeriesProgress } from '@/contract/records/progress'

/**
 * Where a viewer resumes a series.
 *
 * The service stores one place per series, and each device its own copy: a device that may have missed something asks
 * the service before it reports anything. If the service has a place that this device has reported, the viewer has only
 * watched here, and resumes at the device's place. Any other place means that they have watched on another device, and
 * resume there. If they have watched on both, they resume at the further place. A player that is already open moves
 * there, unless the viewer has chosen a place in it, or has just watched past the new one.
 */

const nowhere: Place = { currentEpisodeId: -1, currentPosition: 0 }

/** How far a player may get by itself until the service responds. It may also repeat the end of an episode. */
const AUTOPLAY_MS = 10_000

/** Services may round positions, some of them to seconds. */
const getRoundingMs = ({ currentPosition }: Place) => (currentPosition % 1000 === 0 ? 1000 : 100)

export function isSamePlace(
  one: Place = nowhere,
  other: Place = nowhere,
  toleranceMs = Math.max(getRoundingMs(one), getRoundingMs(other)),
) {
  // Services store different positions for a finished series.
  if (one.isCompleted || other.isCompleted) return Boolean(one.isCompleted && other.isCompleted)
  return (
    one.currentEpisodeId === other.currentEpisodeId &&
    Math.abs(one.currentPosition - other.currentPosition) < toleranceMs
  )
}

function hasWatchedOn(device: SeriesProgress, [agreed]: Place[]) {
  if (!agreed || device.isCompleted || device.currentEpisodeId !== agreed.currentEpisodeId) return true
  return device.currentPosition - agreed.currentPosition > AUTOPLAY_MS
}

function isFurther(one: SeriesProgress, other: SeriesProgress) {
  if (one.isCompleted || other.isCompleted) return !other.isCompleted
  const episodes = (one.currentEpisodeNumber ?? 0) - (other.currentEpisodeNumber ?? 0)
  return episodes > 0 || (episodes === 0 && one.currentPosition > other.currentPosition)
}

export const toPlace = ({ currentEpisodeId, currentPosition, isCompleted }: Place = nowhere): Place => ({
  currentEpisodeId,
  currentPosition,
  isCompleted,
})

/** The places that the service may have from this device. The first one is the last that both agreed on. */
export function listReported(progress: SeriesProgress | undefined): Place[] {
  if (progress?.known) return progress.known
  return progress?.isUnsent ? [] : [toPlace(progress)]
}

interface Versions {
  /** What the device has stored, now and when it asked the service. */
  device: SeriesProgress | undefined
  deviceAtRequest: SeriesProgress | undefined
  service: SeriesProgress | undefined
  /** Reported without a response yet: the service may receive these after it has returned its progress. */
  inFlight?: Place[]
}

/** The progress in one series that the device stores once the service has responded. */
export function mergeProgress(versions: Versions): SeriesProgress | undefined {
  const { device, deviceAtRequest, service, inFlight = [] } = versions
  const reported = listReported(deviceAtRequest)
  const hasWatchedElsewhere = !reported.some((place) => isSamePlace(place, service))
  const hasWatchedHere = device?.isUnsent && hasWatchedOn(device, reported)
  const isDeviceRight = hasWatchedElsewhere
    ? hasWatchedHere && !(service && isFurther(service, device))
    : device !== deviceAtRequest || !isSamePlace(device, service)
  const merged = isDeviceRight ? device : service
  return (
    merged && {
      ...merged,
      isAutoUnlock: mergeChoice('isAutoUnlock', versions),
      countdownExpiresAt: mergeChoice('countdownExpiresAt', versions),
      known: [toPlace(service), ...inFlight],
      isUnsent: !isSamePlace(merged, service),
    }
  )
}

/** The device stores these only after the service has accepted them, so a change since the request is newer. */
function mergeChoice<Field extends 'isAutoUnlock' | 'countdownExpiresAt'>(
  field: Field,
  { device, deviceAtRequest, service }: Versions,
) {
  const own = device?.[field] ?? null
  return service && own === (deviceAtRequest?.[field] ?? null) ? service[field] : own
}

interface OpenPlayer {
  shown: Place
  /** The last place that the player has reported. */
  reported: Place | undefined
  /** By a link, a swipe, in the list or with the slider. */
  hasChosenPlace: boolean
  hasJustOpened: boolean
}

/** What an open player does when the stored place may have changed. "report" stores the place that it shows again. */
export function followPlace(
  stored: Place,
  { shown, reported, hasChosenPlace, hasJustOpened }: OpenPlayer,
): 'ignore' | 'report' | 'stopReporting' | 'reopen' {
  if (isSamePlace(stored, reported)) return 'ignore'
  if (hasChosenPlace) return 'report'
  if (hasJustOpened) return 'reopen'
  // A viewer who has finished the series elsewhere may still look at this episode.
  if (stored.isCompleted) return 'stopReporting'
  const isPassed =
    stored.currentEpisodeId === shown.currentEpisodeId && stored.currentPosition <= shown.currentPosition
  return isPassed ? 'report' : 'reopen'
}
