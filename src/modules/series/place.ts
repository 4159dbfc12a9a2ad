import type { Place, SeriesProgress } from '@/contract/records/progress'

const nowhere: Place = { currentEpisodeId: -1, currentPosition: 0 }

/** Both in ms. A service may round what it is told. */
const ROUNDING = 1000
/** What plays on by itself while the service is asked is no wish of the viewer's. */
const LONGEST_QUESTION = 10_000

export function isSamePlace(one: Place = nowhere, other: Place = nowhere, tolerance = ROUNDING) {
  // Services differ in where they hold who has finished a series.
  if (one.isCompleted || other.isCompleted) return Boolean(one.isCompleted && other.isCompleted)
  return (
    one.currentEpisodeId === other.currentEpisodeId &&
    Math.abs(one.currentPosition - other.currentPosition) < tolerance
  )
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

/** Where the service may hold the viewer to be, unless they have been elsewhere. */
export function listKnown(held: SeriesProgress | undefined): Place[] {
  if (held?.known) return held.known
  return held?.isUnsent ? [] : [toPlace(held)]
}

interface Views {
  held: SeriesProgress | undefined
  /** What the device held when the service was asked. */
  asked: SeriesProgress | undefined
  told: SeriesProgress | undefined
  /** Reports without an answer yet: the service may have them only after it was asked. */
  underWay?: Place[]
}

/**
 * Of one series. A place that the service hasn't from this device means that the viewer has been elsewhere: it counts,
 * unless they have gone on here as well, and further.
 */
export function settleProgress({ held, asked, told, underWay = [] }: Views): SeriesProgress | undefined {
  const known = listKnown(asked)
  const wasElsewhere = !known.some((place) => isSamePlace(place, told))
  const hasGoneOnHere = held?.isUnsent && !(known[0] && isSamePlace(held, known[0], LONGEST_QUESTION))
  const isKept = wasElsewhere
    ? hasGoneOnHere && !(told && isFurther(told, held))
    : held !== asked || !isSamePlace(held, told)
  const settled = isKept ? held : told
  return (
    settled && {
      ...settled,
      isAutoUnlock: settleChoice('isAutoUnlock', { held, asked, told }),
      countdownExpiresAt: settleChoice('countdownExpiresAt', { held, asked, told }),
      known: [toPlace(told), ...underWay],
      isUnsent: !isSamePlace(settled, told),
    }
  )
}

/** The service has accepted these before the device holds them. */
function settleChoice<Field extends 'isAutoUnlock' | 'countdownExpiresAt'>(
  field: Field,
  { held, asked, told }: Views,
) {
  const own = held?.[field] ?? null
  return told && own === (asked?.[field] ?? null) ? told[field] : own
}
