import { AppEventName } from './eventNames'
import type { InstrumentationEvent } from './events'

const eventsWithUserIds: ReadonlySet<string> = new Set([
  AppEventName.RefreshesTheCurrentUser,
  AppEventName.LinkWithCredential,
  AppEventName.ProseParagraphShown,
  AppEventName.ConvertAnonUserCredential,
])

export function sanitizeSensitiveUserEvent(event: InstrumentationEvent): InstrumentationEvent {
  if (event.kind !== 'Tracking' || !eventsWithUserIds.has(event.name)) return event
  const { token, _app_user_id, ...payload } = event.payload
  return { ...event, payload }
}
