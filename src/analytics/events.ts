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
  /** Unique across runs: stored events are sent by a later one. */
  id: string
  level: TrackingEventLevel
  /** When it happened, in ms since the epoch; it may be sent days later. */
  time: number
}

export type TrackingEvent = EventBase & { kind: 'Tracking'; name: string; payload: Record<string, unknown> }

/** A failure of the pipeline itself. */
export type ExceptionEvent = EventBase & {
  kind: 'Exception'
  exception: { name: string; message: string; stack?: string }
  extra: Record<string, unknown>
  tags?: Record<string, string>
}

/** Says only that a visit began: the metadata describes it. */
export type VisitEvent = EventBase & { kind: 'Visit' }

/** Plain records throughout, so that the queue can store them as they are. */
export type InstrumentationEvent = TrackingEvent | ExceptionEvent | VisitEvent

const newBase = (level: TrackingEventLevel): EventBase => ({ id: randomUUID(), level, time: Date.now() })

export const createTrackingEvent = (
  name: string,
  payload: object = {},
  level = TrackingEventLevel.INFO,
): TrackingEvent => ({ kind: 'Tracking', ...newBase(level), name, payload: toPlainRecord(payload) })

export function createExceptionEvent(
  error: unknown,
  extra: object = {},
  tags?: Record<string, string>,
): ExceptionEvent {
  const { name, message, stack } = error instanceof Error ? error : new Error(String(error))
  return {
    kind: 'Exception',
    ...newBase(TrackingEventLevel.INFO),
    exception: toPlainRecord({ name, message, stack }) as ExceptionEvent['exception'],
    extra: toPlainRecord(extra),
    tags,
  }
}

/** Ahead of every waiting event, since those belong to a visit. */
export const createVisitEvent = (): VisitEvent => ({
  kind: 'Visit',
  ...newBase(TrackingEventLevel.ESSENTIAL),
})

export const getId = (event: InstrumentationEvent) => event.id

export const sortByLevelDesc = (first: InstrumentationEvent, second: InstrumentationEvent) =>
  second.level - first.level

/** A stored record as an event, or nothing when it is none. */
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
