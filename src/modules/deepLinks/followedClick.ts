import type { DeeplinkParams } from '@/state/slices/sessionSlice'
import { localStorage } from '@/state/storage/localStorage'

/** Two clicks on the same link within this time are a double tap. */
const DOUBLE_TAP_SECONDS = 1

/**
 * Whether the link service's data belongs to a click that was followed already. Until the service has the data of the
 * current launch, it returns that of the previous one.
 */
export function isFollowed({ clickTimestamp, id }: DeeplinkParams) {
  const [followedAt, followedId] = localStorage.get('lastLinkClick')?.split(' ') ?? []
  if (!clickTimestamp || String(id) !== followedId) return false
  return Math.abs(Number(clickTimestamp) - Number(followedAt)) <= DOUBLE_TAP_SECONDS
}

export function rememberClick({ clickTimestamp, id }: DeeplinkParams) {
  if (clickTimestamp) localStorage.save('lastLinkClick', `${clickTimestamp} ${id}`)
}
