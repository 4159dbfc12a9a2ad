import type { AnalyticsMetadata } from '@/contract/analytics'
import type { TrackingEventMetadata } from './eventMetadata'
import type { InstrumentationEvent } from './events'
import type { MMKVPriorityQueue } from './priorityQueue'

export type EventQueue = MMKVPriorityQueue<InstrumentationEvent>

/** A sent event, or the error of one or more events that weren't sent. */
export type SendResult = { event: InstrumentationEvent } | { error: unknown }

/** Sends the tracked events to a service. */
export type TrackingServiceAdapter = {
  initialize?(metadata: TrackingEventMetadata): Promise<void>
  receiveMetadata?(metadata: TrackingEventMetadata): Promise<void>
  beforeEvent?(metadata: TrackingEventMetadata, event: InstrumentationEvent, queue: EventQueue): Promise<void>
  handleEvents(
    metadata: AnalyticsMetadata,
    events: InstrumentationEvent[],
    queue: EventQueue,
  ): Promise<SendResult[]>
  teardown?(metadata: TrackingEventMetadata): Promise<void>
}
