import { spread } from '@/client/retry'
import { getRetryDelayMs } from '@/platform/network/retryDelay'
import { getRequestedDelayMs } from './ahoyServiceAdapter'
import type { InstrumentationEvent } from './events'

const MIN_DELAY_MS = 100
const MAX_DELAY_MS = 60_000
const getDelayMs = (failures: number) =>
  failures === 0
    ? MIN_DELAY_MS
    : Math.max(spread(getRetryDelayMs(failures, MAX_DELAY_MS, 2 * MIN_DELAY_MS)), getRequestedDelayMs())

/** Decides when the next batch of events is sent, and which of them are due. */
export class BatchScheduler {
  /** Each batch waits at least this long, so that simultaneous events are sent together. */
  pollingRate = 500
  private state: 'idle' | 'waiting' | 'sending' = 'idle'
  private isStopped = false
  private timer?: ReturnType<typeof setTimeout>
  /** The number of batches in a row that failed because the service was unavailable. */
  private failedBatches = 0
  /** Retries by event id. Each event has its own delay, so that new events don't have to wait for failed ones. */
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

  isDue = ({ id }: InstrumentationEvent) => performance.now() >= (this.retries.get(id)?.retryAt ?? 0)

  /** Call after each batch. */
  handleResult(batch: InstrumentationEvent[], sentIds: Set<string>) {
    for (const id of sentIds) this.retries.delete(id)
    const failed = batch.filter(({ id }) => !sentIds.has(id))
    // If only events fail that have failed before, the service probably refuses them, and is available for others.
    const isServiceAvailable = sentIds.size > 0 || failed.every(({ id }) => this.retries.has(id))
    this.failedBatches = isServiceAvailable ? 0 : this.failedBatches + 1
    if (!isServiceAvailable) return
    for (const { id } of failed) {
      const failures = (this.retries.get(id)?.failures ?? 0) + 1
      this.retries.set(id, { failures, retryAt: performance.now() + getDelayMs(failures) })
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
