import { TrackingEventName } from './eventNames'
import type { InstrumentationEvent } from './events'

const shouldOmitUserIdentificationEvents: ReadonlySet<string> = new Set([
  TrackingEventName.RefreshesTheCurrentUser,
  TrackingEventName.LinkWithCredential,
  TrackingEventName.ProseParagraphShown,
  TrackingEventName.ConvertAnonUserCredential,
])

export function sanitizeSensitiveUserEvent(event: InstrumentationEvent): InstrumentationEvent {
  if (event.kind !== 'Tracking' || !shouldOmitUserIdentificationEvents.has(event.name)) return event
  const { token, _app_user_id, ...payload } = event.payload
  return { ...event, payload }
}
