import type { DeeplinkParams } from '@/state/slices/sessionSlice'
import { localStorage } from '@/state/storage/localStorage'

const nameClick = ({ clickTimestamp, id }: DeeplinkParams) =>
  clickTimestamp ? `${clickTimestamp} ${id}` : ''

/** Until a run's own facts are there, the link service tells those of the last one, whose link was followed then. */
export function isFollowed(params: DeeplinkParams) {
  const click = nameClick(params)
  return click !== '' && click === localStorage.get('lastLinkClick')
}

export function rememberClick(params: DeeplinkParams) {
  const click = nameClick(params)
  if (click) localStorage.save('lastLinkClick', click)
}
