import { spread } from '@/client/retry'
import { getRetryDelayMs } from '@/platform/network/retryDelay'
import { getRequestedDelayMs } from './ahoyServiceAdapter'
import type { InstrumentationEvent } from './events'
import type { EventQueue } from './trackingServiceAdapter'

const MIN_DELAY_MS = 100
const MAX_DELAY_MS = 60_000
const getDelayMs = (failures: number) =>
  failures === 0
    ? MIN_DELAY_MS
    : Math.max(spread(getRetryDelayMs(failures, MAX_DELAY_MS, 2 * MIN_DELAY_MS)), getRequestedDelayMs())

/** Visits share their retries, because a tracker blocker that stops one visit stops them all. */
const getRetryKey = ({ kind, id }: InstrumentationEvent) => (kind === 'Visit' ? kind : id)

/** Decides when the next batch is sent, and which events it contains. */
export class BatchScheduler {
  /** Each batch waits at least this long, so that simultaneous events are sent together. */
  pollingRate = 500
  private state: 'idle' | 'waiting' | 'sending' = 'idle'
  private isStopped = false
  private timer?: ReturnType<typeof setTimeout>
  /** The number of batches in a row that failed because the service was unavailable. */
  private failedBatches = 0
  /** Each event has its own delay, so that new events don't have to wait for failed ones. */
  private readonly retries = new Map<string, { failures: number; retryAt: number }>()

  constructor(
    private readonly sendBatch: () => Promise<void>,
    private readonly hasEvents: () => boolean,
  ) {}

  /** Call when there are new events. If a batch is already waiting or being sent, they are sent with it or after it. */
  start(delayMs = 0) {
    this.isStopped = false
    if (this.state !== 'idle') return
    this.state = 'waiting'
    this.timer = setTimeout(() => this.run(), delayMs + this.pollingRate)
  }

  /** Prevents further batches until `start` is called. Doesn't cancel one that is being sent. */
  stop() {
    this.isStopped = true
    clearTimeout(this.timer)
    if (this.state === 'waiting') this.state = 'idle'
  }

  /** Call when the connection returns, so that the next batch doesn't wait because of earlier failures. */
  retrySoon() {
    if (this.failedBatches > 0 && this.state === 'waiting') {
      this.stop()
      this.start()
    }
    this.failedBatches = 0
  }

  /** Returns at most one visit, because each needs a request of its own, and many could leave no room for other events. */
  chooseBatch(queue: EventQueue, maxSize: number) {
    const isDue = (event: InstrumentationEvent) =>
      performance.now() >= (this.retries.get(getRetryKey(event))?.retryAt ?? 0)
    const visits = queue.getData().filter(({ kind }) => kind === 'Visit')
    // Don't always choose the same one, because the service may refuse it.
    const visit = visits[Math.floor(Math.random() * visits.length)]
    return queue.peekManyWith((event) => (event.kind !== 'Visit' || event === visit) && isDue(event), maxSize)
  }

  /** Call after each batch. */
  handleResult(batch: InstrumentationEvent[], sentIds: Set<string>) {
    for (const event of batch) if (sentIds.has(event.id)) this.retries.delete(getRetryKey(event))
    const failed = batch.filter(({ id }) => !sentIds.has(id)).map(getRetryKey)
    // If only events fail that have failed before, the service probably refuses them, and is available for others.
    const isServiceAvailable = sentIds.size > 0 || failed.every((key) => this.retries.has(key))
    this.failedBatches = isServiceAvailable ? 0 : this.failedBatches + 1
    if (!isServiceAvailable) return
    for (const key of failed) {
      const failures = (this.retries.get(key)?.failures ?? 0) + 1
      this.retries.set(key, { failures, retryAt: performance.now() + getDelayMs(failures) })
    }
  }

  private async run() {
    this.state = 'sending'
    try {
      await this.sendBatch()
    } finally {
      this.state = 'idle'
      if (!this.isStopped && this.hasEvents()) this.start(getDelayMs(this.failedBatches))
    }
  }
}
