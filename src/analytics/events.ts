import { isRecord } from '@/contract/readers'
import { randomUUID } from '@/platform/device/randomUUID'
import { toPlainRecord } from './plainData'

export enum TrackingEventLevel {
  TRACE = 0,
  DEBUG = 1,
  INFO = 2,
  WARN = 3,
  ERROR = 4,
  ESSENTIAL = 5,
}

type EventBase = {
  /** Must be unique across launches, because an event can be stored and sent in a later launch. */
  id: string
  level: TrackingEventLevel
  /** When the event happened, in ms since the epoch. It may be sent days later. */
  time: number
}

export type TrackingEvent = EventBase & { kind: 'Tracking'; name: string; payload: Record<string, unknown> }

/** An error in sending or storing events. */
export type ExceptionEvent = EventBase & {
  kind: 'Exception'
  exception: { name: string; message: string; stack?: string }
  extra: Record<string, unknown>
  tags?: Record<string, string>
}

/** Reports that a new visit has started. */
export type VisitEvent = EventBase & { kind: 'Visit' }

/** Contains only JSON values, because the queue stores it. */
export type InstrumentationEvent = TrackingEvent | ExceptionEvent | VisitEvent

const createBase = (level: TrackingEventLevel): EventBase => ({ id: randomUUID(), level, time: Date.now() })

export const createTrackingEvent = (
  name: string,
  payload: object = {},
  level = TrackingEventLevel.INFO,
): TrackingEvent => ({ kind: 'Tracking', ...createBase(level), name, payload: toPlainRecord(payload) })

export function createExceptionEvent(
  error: unknown,
  extra: object = {},
  tags?: Record<string, string>,
): ExceptionEvent {
  const { name, message, stack } = error instanceof Error ? error : new Error(String(error))
  return {
    kind: 'Exception',
    ...createBase(TrackingEventLevel.INFO),
    exception: toPlainRecord({ name, message, stack }) as ExceptionEvent['exception'],
    extra: toPlainRecord(extra),
    tags,
  }
}

/** Has the highest level, so that the visit is sent before the events that belong to it. */
export const createVisitEvent = (): VisitEvent => ({
  kind: 'Visit',
  ...createBase(TrackingEventLevel.ESSENTIAL),
})

export const getId = (event: InstrumentationEvent) => event.id

export const sortByLevelDesc = (first: InstrumentationEvent, second: InstrumentationEvent) =>
  second.level - first.level

/** Returns undefined if the stored value isn't a valid event. */
export function deserialize(stored: unknown): InstrumentationEvent | undefined {
  if (!isRecord(stored) || typeof stored.id !== 'string') return undefined
  if (typeof stored.time !== 'number' || TrackingEventLevel[Number(stored.level)] === undefined)
    return undefined
  const isEvent =
    stored.kind === 'Visit' ||
    (stored.kind === 'Tracking' && typeof stored.name === 'string' && isRecord(stored.payload)) ||
    (stored.kind === 'Exception' && isRecord(stored.exception) && isRecord(stored.extra))
  return isEvent ? (stored as InstrumentationEvent) : undefined
}
