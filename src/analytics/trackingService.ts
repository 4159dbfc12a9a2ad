import { ahoyServiceAdapter } from './ahoyServiceAdapter'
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
  /** Tells the reason. */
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

const PAUSE_AFTER_TICK = 100
/** The pause doubles with each failure. */
const LONGEST_PAUSE = 60_000
const pauseAfter = (failures: number) => Math.min(PAUSE_AFTER_TICK * 2 ** failures, LONGEST_PAUSE)

/** Takes every event from the start of the app on, keeps it, and hands it on in batches as soon as it can. */
export class TrackingService {
  private pollingRate = 500
  private batchSize = 50
  private minEventLevelToSend = TrackingEventLevel.INFO
  private isConnected = false
  /** In a row. */
  private failedSends = 0
  /** What failed while others arrived: it is tried again by itself, and holds nobody up. */
  private readonly stragglers = new Map<string, { failures: number; restsUntil: number }>()
  private currentMetadata: TrackingEventMetadata = {}
  private pendingTick?: ReturnType<typeof setTimeout>
  private sendInFlight?: Promise<SendResult[]>
  private readonly listeners = new Map<keyof Notifications, Set<Listener>>()

  constructor(
    private readonly adapters: TrackingServiceAdapter[],
    private readonly queue: EventQueue,
  ) {}

  get metadata() {
    return this.currentMetadata
  }

  /** Replaces what is known: a field that isn't given becomes unknown. */
  initialize(metadata: TrackingEventMetadata) {
    this.currentMetadata = {}
    this.setMetadata(metadata)
    this.tellAdapters((adapter) => adapter.initialize?.(metadata))
    this.tick()
    this.emit('initialized', undefined)
    return this
  }

  /** Adds to what is known. */
  setMetadata(fields: TrackingEventMetadata) {
    const metadata = { ...this.currentMetadata, ...fields }
    this.currentMetadata = metadata
    this.tellAdapters((adapter) => adapter.receiveMetadata?.(metadata))
    return this
  }

  trackEvent(trackedEvent: InstrumentationEvent) {
    const event = sanitizeSensitiveUserEvent(trackedEvent)
    if (event.level < this.minEventLevelToSend) return event
    this.queue.enqueue(event)
    this.emit('trackEvent', event)
    this.tellAdapters((adapter) => adapter.beforeEvent?.(this.currentMetadata, event, this.queue))
    this.tick()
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

  /** Tracks a failure of the pipeline itself, unless the same one waits already. */
  exception<E>(error: E, extra?: object, tags?: Record<string, string>) {
    const event = createExceptionEvent(error, extra, tags)
    const describe = ({ exception, extra, tags }: typeof event) =>
      JSON.stringify([exception.name, exception.message, extra, tags])
    const isKnown = this.queue.peekWith(
      (waiting) => waiting.kind === 'Exception' && describe(waiting) === describe(event),
    )
    if (!isKnown) this.trackEvent(event)
    return error
  }

  /** Waits until the event is sent; fails when the connection or a send breaks first. */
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
    const hasReturned = isConnected && !this.isConnected
    this.isConnected = isConnected
    if (hasReturned && this.failedSends > 0) {
      this.failedSends = 0
      clearTimeout(this.pendingTick)
      this.pendingTick = undefined
      this.tick()
    }
    this.emit('connectionStatusChanged', isConnected)
  }

  /** Zero keeps the current value. */
  setConfig(config: { minEventLevelToSend?: TrackingEventLevel; batchSize?: number; pollingRate?: number }) {
    this.minEventLevelToSend = config.minEventLevelToSend || this.minEventLevelToSend
    this.batchSize = config.batchSize || this.batchSize
    this.pollingRate = config.pollingRate || this.pollingRate
    return this
  }

  addTrackingServiceAdapter(adapter: TrackingServiceAdapter) {
    if (!this.adapters.includes(adapter)) this.adapters.push(adapter)
    return this
  }

  async stopTracking() {
    clearTimeout(this.pendingTick)
    this.pendingTick = undefined
    this.sendInFlight = undefined
    this.emit('trackingStopped', undefined)
    await Promise.all(this.adapters.map((adapter) => adapter.teardown?.(this.currentMetadata)))
  }

  /** Returns what ends the listening. */
  on<Name extends keyof Notifications>(name: Name, listener: (argument: Notifications[Name]) => void) {
    const listeners = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, listeners.add(listener))
    return () => void listeners.delete(listener)
  }

  private emit<Name extends keyof Notifications>(name: Name, argument: Notifications[Name]) {
    for (const listener of this.listeners.get(name) ?? []) listener(argument as never)
  }

  /** No adapter's failure reaches the caller. */
  private tellAdapters(tell: (adapter: TrackingServiceAdapter) => Promise<void> | undefined) {
    for (const adapter of this.adapters) tell(adapter)?.catch((error) => this.exception(error))
  }

  /** Looks at the queue a little later, so that the events of one moment travel together. */
  private tick(pause = 0) {
    this.pendingTick ??= setTimeout(() => this.runTick(), pause + this.pollingRate)
  }

  private async runTick() {
    const tick = this.pendingTick
    try {
      const reason = this.shouldDeferNextBatch()
      if (reason) {
        this.emit('tickSkipped', reason)
      } else {
        this.emit('tick', undefined)
        await this.sendEvents()
      }
    } catch (error) {
      this.exception(error)
    } finally {
      // Another one, or none, if tracking was stopped meanwhile.
      if (this.pendingTick === tick) {
        this.pendingTick = undefined
        if (this.queue.size > 0) this.tick(pauseAfter(this.failedSends))
      }
    }
  }

  private shouldDeferNextBatch() {
    if (!this.queue.ready) return 'Waiting for Queue to initialize'
    if (this.queue.size === 0) return 'No events were found'
    if (!this.isConnected) return 'Not connected'
    if (!hasMinimumEventMetadataForSend(this.currentMetadata)) return 'Metadata was missing'
    return undefined
  }

  private countFailures(batch: InstrumentationEvent[], sentIds: Set<string>) {
    const failed = batch.filter(({ id }) => !sentIds.has(id))
    const isServiceThere = sentIds.size > 0 || failed.every(({ id }) => this.stragglers.has(id))
    this.failedSends = isServiceThere ? 0 : this.failedSends + 1
    for (const id of sentIds) this.stragglers.delete(id)
    if (!isServiceThere) return
    for (const { id } of failed) {
      const failures = (this.stragglers.get(id)?.failures ?? 0) + 1
      this.stragglers.set(id, { failures, restsUntil: performance.now() + pauseAfter(failures) })
    }
  }

  private sendEvents() {
    this.sendInFlight ??= this.sendBatch().finally(() => {
      this.sendInFlight = undefined
    })
    return this.sendInFlight
  }

  private async sendBatch(): Promise<SendResult[]> {
    const metadata = this.currentMetadata
    const now = performance.now()
    const isDue = ({ id }: InstrumentationEvent) => now >= (this.stragglers.get(id)?.restsUntil ?? 0)
    const batch = this.queue.peekManyWith(isDue, this.batchSize)
    if (batch.length === 0 || !hasMinimumEventMetadataForSend(metadata)) return []
    this.emit('eventSendStart', batch)
    const answers = this.adapters.map((adapter) =>
      adapter.handleEvents(metadata, batch, this.queue).catch((error: unknown) => [{ error }]),
    )
    const results: SendResult[] = (await Promise.all(answers)).flat()
    try {
      const sentIds = new Set<string>()
      for (const result of results) {
        if ('event' in result) sentIds.add(result.event.id)
        else this.exception(result.error)
      }
      this.countFailures(batch, sentIds)
      this.queue.dequeueManyWith((event) => sentIds.has(event.id))
      this.emit('eventSendComplete', results)
      return results
    } catch (error) {
      this.exception(error)
      this.emit('eventSendError', error)
      return []
    }
  }
}

/** The app's only one. */
export const trackingService = new TrackingService(
  [ahoyServiceAdapter],
  new MMKVPriorityQueue({
    key: 'morvelatv//events//queue',
    prioritySortFn: sortByLevelDesc,
    idFn: getId,
    deserializeFn: deserialize,
  }),
)
