import { retryQueue } from '@/client/retry'
import { ahoyServiceAdapter } from './ahoyServiceAdapter'
import { BatchScheduler } from './batchScheduler'
import { hasMinimumEventMetadataForSend, type TrackingEventMetadata } from './eventMetadata'
import {
  createExceptionEvent,
  createTrackingEvent,
  deserialize,
  getId,
  type InstrumentationEvent,
  sortByLevelDesc,
  TrackingEventLevel,
} from './events'
import { MMKVPriorityQueue } from './priorityQueue'
import { sanitizeSensitiveUserEvent } from './sanitizeSensitiveUserEvent'
import type { EventQueue, SendResult, TrackingServiceAdapter } from './trackingServiceAdapter'

type Notifications = {
  trackEvent: InstrumentationEvent
  tick: undefined
  /** The reason why no events were sent. */
  tickSkipped: string
  eventSendStart: InstrumentationEvent[]
  eventSendComplete: SendResult[]
  eventSendError: unknown
  connectionStatusChanged: boolean
  initialized: undefined
  trackingStopped: undefined
}

type Listener = (argument: never) => void

export class NoInternetConnectionError extends Error {
  override name = 'NoInternetConnectionError'
}

/** Queues the app's events, and sends them in batches when there is a connection and the metadata is complete. */
export class TrackingService {
  private batchSize = 50
  private minEventLevelToSend = TrackingEventLevel.INFO
  private isConnected = false
  private currentMetadata: TrackingEventMetadata = {}
  private readonly scheduler = new BatchScheduler(
    () => this.tick(),
    () => this.queue.size > 0,
  )
  private readonly listeners = new Map<keyof Notifications, Set<Listener>>()

  constructor(
    private readonly adapters: TrackingServiceAdapter[],
    private readonly queue: EventQueue,
  ) {}

  get metadata() {
    return this.currentMetadata
  }

  /** Replaces all metadata. */
  initialize(metadata: TrackingEventMetadata) {
    this.currentMetadata = {}
    this.setMetadata(metadata)
    this.callAdapters((adapter) => adapter.initialize?.(metadata))
    this.scheduler.start()
    this.emit('initialized', undefined)
    return this
  }

  /** Adds to the current metadata. */
  setMetadata(fields: TrackingEventMetadata) {
    const metadata = { ...this.currentMetadata, ...fields }
    this.currentMetadata = metadata
    this.callAdapters((adapter) => adapter.receiveMetadata?.(metadata))
    return this
  }

  trackEvent(trackedEvent: InstrumentationEvent) {
    const event = sanitizeSensitiveUserEvent(trackedEvent)
    if (event.level < this.minEventLevelToSend) return event
    this.queue.enqueue(event)
    this.emit('trackEvent', event)
    this.callAdapters((adapter) => adapter.beforeEvent?.(this.currentMetadata, event, this.queue))
    this.scheduler.start()
    return event
  }

  trace = (name: string, payload?: object) => this.track(name, payload, TrackingEventLevel.TRACE)
  debug = (name: string, payload?: object) => this.track(name, payload, TrackingEventLevel.DEBUG)
  info = (name: string, payload?: object) => this.track(name, payload, TrackingEventLevel.INFO)
  warn = (name: string, payload?: object) => this.track(name, payload, TrackingEventLevel.WARN)
  error = (name: string, payload?: object) => this.track(name, payload, TrackingEventLevel.ERROR)
  essential = (name: string, payload?: object) => this.track(name, payload, TrackingEventLevel.ESSENTIAL)

  private track(name: string, payload: object | undefined, level: TrackingEventLevel) {
    return this.trackEvent(createTrackingEvent(name, payload, level))
  }

  /** Tracks an error in sending or storing events, unless the queue already contains the same one. */
  exception<E>(error: E, extra?: object, tags?: Record<string, string>) {
    const event = createExceptionEvent(error, extra, tags)
    const describe = ({ exception, extra, tags }: typeof event) =>
      JSON.stringify([exception.name, exception.message, extra, tags])
    const isQueued = this.queue.peekWith(
      (queued) => queued.kind === 'Exception' && describe(queued) === describe(event),
    )
    if (!isQueued) this.trackEvent(event)
    return error
  }

  /**
   * Resolves when the event was sent, even if that takes several attempts. Rejects if the connection is lost or
   * `eventSendError` is emitted first.
   */
  essentialAwaitable(name: string, payload?: object) {
    const event = createTrackingEvent(name, payload, TrackingEventLevel.ESSENTIAL)
    return new Promise<InstrumentationEvent>((resolve, reject) => {
      const stopListening = [
        this.on('eventSendComplete', (results) => {
          if (results.some((result) => 'event' in result && result.event.id === event.id))
            settle(() => resolve(event))
        }),
        this.on('eventSendError', (error) => settle(() => reject(error))),
        this.on('connectionStatusChanged', (isConnected) => {
          if (!isConnected) settle(() => reject(new NoInternetConnectionError('Disconnected')))
        }),
      ]
      const settle = (finish: () => void) => {
        for (const stop of stopListening) stop()
        finish()
      }
      this.trackEvent(event)
    })
  }

  handleConnectionStatusChange({ isConnected }: { isConnected: boolean }) {
    if (isConnected && !this.isConnected) this.scheduler.retrySoon()
    this.isConnected = isConnected
    this.emit('connectionStatusChanged', isConnected)
  }

  /** A setting that is 0 or missing keeps its current value. */
  setConfig(config: { minEventLevelToSend?: TrackingEventLevel; batchSize?: number; pollingRate?: number }) {
    this.minEventLevelToSend = config.minEventLevelToSend || this.minEventLevelToSend
    this.batchSize = config.batchSize || this.batchSize
    this.scheduler.pollingRate = config.pollingRate || this.scheduler.pollingRate
    return this
  }

  addTrackingServiceAdapter(adapter: TrackingServiceAdapter) {
    if (!this.adapters.includes(adapter)) this.adapters.push(adapter)
    return this
  }

  async stopTracking() {
    this.scheduler.stop()
    this.emit('trackingStopped', undefined)
    await Promise.all(this.adapters.map((adapter) => adapter.teardown?.(this.currentMetadata)))
  }

  /** Returns a function that removes the listener. */
  on<Name extends keyof Notifications>(name: Name, listener: (argument: Notifications[Name]) => void) {
    const listeners = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, listeners.add(listener))
    return () => void listeners.delete(listener)
  }

  private emit<Name extends keyof Notifications>(name: Name, argument: Notifications[Name]) {
    for (const listener of this.listeners.get(name) ?? []) listener(argument as never)
  }

  /** Tracks the adapters' errors instead of throwing them. */
  private callAdapters(call: (adapter: TrackingServiceAdapter) => Promise<void> | undefined) {
    for (const adapter of this.adapters) call(adapter)?.catch((error) => this.exception(error))
  }

  private shouldDeferNextBatch() {
    if (!this.queue.ready) return 'Waiting for Queue to initialize'
    if (this.queue.size === 0) return 'No events were found'
    if (!this.isConnected) return 'Not connected'
    // Viewers wait for the main service, but not for analytics.
    if (retryQueue.isOutage) return 'The main service is down'
    if (!hasMinimumEventMetadataForSend(this.currentMetadata)) return 'Metadata was missing'
    return undefined
  }

  private async tick() {
    try {
      const reason = this.shouldDeferNextBatch()
      if (reason) return this.emit('tickSkipped', reason)
      this.emit('tick', undefined)
      await this.sendEvents()
    } catch (error) {
      this.exception(error)
    }
  }

  private async sendEvents() {
    const metadata = this.currentMetadata
    const batch = this.scheduler.chooseBatch(this.queue, this.batchSize)
    if (batch.length === 0 || !hasMinimumEventMetadataForSend(metadata)) return
    this.emit('eventSendStart', batch)
    const sending = this.adapters.map((adapter) =>
      adapter.handleEvents(metadata, batch, this.queue).catch((error: unknown) => [{ error }]),
    )
    const results: SendResult[] = (await Promise.all(sending)).flat()
    try {
      const sentIds = new Set<string>()
      for (const result of results) {
        if ('event' in result) sentIds.add(result.event.id)
        else this.exception(result.error)
      }
      this.scheduler.handleResult(batch, sentIds)
      this.queue.dequeueManyWith((event) => sentIds.has(event.id))
      this.emit('eventSendComplete', results)
    } catch (error) {
      this.exception(error)
      this.emit('eventSendError', error)
    }
  }
}

export const trackingService = new TrackingService(
  [ahoyServiceAdapter],
  new MMKVPriorityQueue({
    key: 'morvelatv//events//queue',
    prioritySortFn: sortByLevelDesc,
    idFn: getId,
    deserializeFn: deserialize,
  }),
)
