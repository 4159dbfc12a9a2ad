import type { AnalyticsMetadata } from '@/contract/analytics'
import type { TrackingEventMetadata } from './eventMetadata'
import type { InstrumentationEvent } from './events'
import type { MMKVPriorityQueue } from './priorityQueue'

export type EventQueue = MMKVPriorityQueue<InstrumentationEvent>

/** An event that was sent, or what stopped one or more from being sent. */
export type SendResult = { event: InstrumentationEvent } | { error: unknown }

/** One receiver of the tracked events. */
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
