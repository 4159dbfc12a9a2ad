import { onReconnect } from '@/platform/network/wait'

/** True if the same request may succeed later, for example after a 401 with a new token. */
export const isTemporaryFailure = ({ status }: { status: number }) =>
  status >= 500 || [401, 408, 429].includes(status)

/** A number from 0 to 1 that makes delays differ, so that devices don't all return at the same moment. */
const deviceShare = Math.random()
/** Returns a delay that is up to 40 % longer, depending on the device. */
export const spread = (ms: number) => ms * (1 + 0.4 * deviceShare)

/** Limits `Retry-After`, because a mistaken value could otherwise stop all retries for good. */
const MAX_RETRY_AFTER_MS = 60 * 60_000

/** Returns how long a response asks to wait. Compares dates with the service's clock, because the device's can be wrong. */
export function readRetryAfterMs(headers: Headers) {
  const retryAfter = headers.get('retry-after') ?? '0'
  const seconds = Number(retryAfter)
  const delayMs = Number.isNaN(seconds)
    ? Date.parse(retryAfter) - (Date.parse(headers.get('date') ?? '') || Date.now())
    : seconds * 1000
  return delayMs > 0 ? spread(Math.min(delayMs, MAX_RETRY_AFTER_MS)) : 0
}

const FIRST_DELAY_MS = 250
/** Allows five retries a minute. A longer delay would show an error for too long after an outage. */
const MAX_DELAY_MS = 12_000 + 1500 * deviceShare
const OUTAGE_MS = 30_000

/** After "done", the service works. After "cancelled", this is unknown, because usually no request was sent. */
type Outcome = 'done' | 'unreachable' | 'cancelled'
type Attempt = () => Promise<Outcome>

interface WaitingRequest {
  key: object
  attempt: Attempt
  failures: number
  dueAt: number
  isRunning: boolean
  /** True if another request has succeeded in the meantime, so that the service itself isn't down. */
  isRouteBroken: boolean
}

/**
 * Repeats failed requests until they succeed. They take turns, so that a failing service gets few requests. When one of
 * them succeeds, the service is back, and all others follow immediately.
 */
export class RetryQueue {
  private readonly waiting = new Map<object, WaitingRequest>()
  private timer?: ReturnType<typeof setTimeout>
  private lastTurnAt = 0
  /** The time of the first failure after the last success. Infinity if there was none. */
  private failingSince = Number.POSITIVE_INFINITY
  private pausedUntil = 0
  private isListening = false

  /** True if requests have failed for half a minute, and none has succeeded. */
  get isOutage() {
    const isServiceDown = [...this.waiting.values()].some(({ isRouteBroken }) => !isRouteBroken)
    return isServiceDown && performance.now() - this.failingSince > OUTAGE_MS
  }

  /** Call this for each response of the service. */
  handleResponse({ status, headers }: Pick<Response, 'status' | 'headers'>) {
    const hasFailed = status >= 500 || status === 429
    if (hasFailed) {
      this.pausedUntil = Math.max(this.pausedUntil, performance.now() + readRetryAfterMs(headers))
    } else {
      this.failingSince = Number.POSITIVE_INFINITY
      this.pausedUntil = 0
      for (const request of this.waiting.values()) request.isRouteBroken = true
    }
    this.schedule()
  }

  /** Has no effect if a request with the same key is already waiting, except that `minDelayMs` can delay it. */
  add(attempt: Attempt, { key = attempt, minDelayMs }: { key?: object; minDelayMs?: number } = {}) {
    if (!this.isListening) onReconnect(() => this.repeatAll())
    this.isListening = true
    const newRequest = { key, attempt, failures: 0, dueAt: 0, isRunning: false, isRouteBroken: false }
    this.wait(this.waiting.get(key) ?? newRequest, minDelayMs)
  }

  /** Call if the request isn't needed any more. If it is added again, it doesn't keep to its earlier delay. */
  remove(key: object) {
    this.waiting.delete(key)
    this.schedule()
  }

  private wait(request: WaitingRequest, minDelayMs = 0) {
    const now = performance.now()
    this.failingSince = Math.min(this.failingSince, now)
    request.dueAt = Math.max(request.dueAt, now + Math.max(minDelayMs, FIRST_DELAY_MS))
    this.waiting.set(request.key, request)
    this.schedule()
  }

  /**
   * A turn follows the last one after a delay. This doubles with each failure of the request, and is at least as long
   * as the outage has lasted, but never longer than `MAX_DELAY_MS`.
   */
  private getTurnTime({ failures, dueAt }: WaitingRequest) {
    const outageMs = this.lastTurnAt - this.failingSince
    const delayMs = Math.max(spread(FIRST_DELAY_MS * 2 ** failures), outageMs)
    return Math.max(dueAt, this.pausedUntil, this.lastTurnAt + Math.min(delayMs, MAX_DELAY_MS))
  }

  private schedule() {
    clearTimeout(this.timer)
    const [next] = [...this.waiting.values()]
      .filter(({ isRunning }) => !isRunning)
      .sort((one, other) => this.getTurnTime(one) - this.getTurnTime(other))
    if (!next) return
    this.timer = setTimeout(() => void this.takeTurn(next), this.getTurnTime(next) - performance.now())
  }

  private async takeTurn(request: WaitingRequest) {
    const previousTurnAt = this.lastTurnAt
    this.lastTurnAt = performance.now()
    const outcome = await this.repeat(request)
    if (outcome === 'done') this.repeatAll()
    // Another request can take this turn.
    if (outcome === 'cancelled') this.lastTurnAt = previousTurnAt
    this.schedule()
  }

  private async repeat(request: WaitingRequest) {
    request.isRunning = true
    this.schedule()
    const outcome = await request.attempt().finally(() => {
      request.isRunning = false
      this.waiting.delete(request.key)
    })
    if (outcome === 'unreachable') {
      request.failures += 1
      // Added to the end, so that the others have their turns first.
      this.wait(request)
    }
    return outcome
  }

  /** Requests with a longer `minDelayMs` still wait, because the delay can be about a single route. */
  private repeatAll() {
    const now = performance.now()
    for (const request of this.waiting.values()) {
      request.failures = 0
      const isDelayed = request.dueAt > now + FIRST_DELAY_MS
      if (!request.isRunning && !isDelayed) void this.repeat(request)
    }
  }
}

/** For requests to the main service. */
export const retryQueue = new RetryQueue()

/** Repeats the attempt until it returns something other than "unreachable". */
export async function retryWhileUnreachable<Result extends string>(
  attempt: () => Promise<Result>,
  isCancelled: () => boolean,
) {
  const tryOnce = async () => {
    const result = await attempt()
    return isCancelled() ? 'cancelled' : result
  }
  const firstResult = await tryOnce()
  if (firstResult !== 'unreachable') return firstResult
  return new Promise<Result | 'cancelled'>((resolve, reject) => {
    retryQueue.add(async () => {
      try {
        const result = isCancelled() ? 'cancelled' : await tryOnce()
        if (result === 'unreachable') return 'unreachable'
        resolve(result)
        return result === 'cancelled' ? 'cancelled' : 'done'
      } catch (error) {
        reject(error)
        return 'cancelled'
      }
    })
  })
}
