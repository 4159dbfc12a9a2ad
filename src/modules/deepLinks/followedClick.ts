import type { DeeplinkParams } from '@/state/slices/sessionSlice'
import { localStorage } from '@/state/storage/localStorage'

/** A second click on the same link within this time is a double tap, and is ignored. */
const DOUBLE_TAP_SECONDS = 1

/**
 * Whether the app has already followed the click that this data describes. At launch, Branch returns the data of the
 * previous launch until it has loaded the new data.
 */
export function isFollowed({ clickTimestamp, id }: DeeplinkParams) {
  const [followedAt, followedId] = localStorage.get('lastLinkClick')?.split(' ') ?? []
  if (!clickTimestamp || String(id) !== followedId) return false
  return Math.abs(Number(clickTimestamp) - Number(followedAt)) <= DOUBLE_TAP_SECONDS
}

export function rememberClick({ clickTimestamp, id }: DeeplinkParams) {
  if (clickTimestamp) localStorage.save('lastLinkClick', `${clickTimestamp} ${id}`)
}
