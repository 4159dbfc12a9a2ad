import { waitOrReconnect } from '@/platform/network/wait'

/** True if the same request may succeed later, for example after a 401 with a new token. */
export const isTemporaryFailure = ({ status }: { status: number }) =>
  status >= 500 || [401, 408, 429].includes(status)

const MAX_DELAY_MS = 60_000
/** Limits `Retry-After`, because a mistaken value could otherwise stop all retries for good. */
const MAX_RETRY_AFTER_MS = 60 * 60_000
/** Differs from device to device, so that they don't all return at the same moment after an outage. */
const spread = 1 + Math.random() * 0.4

/** Decides how long to wait before a service is asked again. Create one object for each service. */
export class RetryDelays {
  private failingSince: number | undefined
  private failingForMs = 0
  private earliestRetryAt = 0

  /** True if the service has failed for half a minute. A single broken route doesn't count. */
  get isOutage() {
    return this.failingForMs > 30_000
  }

  /** Call this for each response. Don't count requests without one, because usually the device is offline. */
  handleResponse({ status, headers }: Pick<Response, 'status' | 'headers'>) {
    const now = performance.now()
    const hasFailed = status >= 500 || status === 429
    this.failingSince = hasFailed ? (this.failingSince ?? now) : undefined
    this.failingForMs = now - (this.failingSince ?? now)

    const retryAfter = headers.get('retry-after')
    if (!retryAfter) return
    const seconds = Number(retryAfter)
    const delayMs = Number.isNaN(seconds) ? Date.parse(retryAfter) - Date.now() : seconds * 1000
    if (delayMs > 0) this.earliestRetryAt = now + Math.min(delayMs, MAX_RETRY_AFTER_MS) * spread
  }

  /**
   * The delay doubles with each failure, and is at least as long as the service has been failing. The maximum is 60 to
   * 84 s, unless the service asks for more with `Retry-After`.
   */
  getMs(failures: number, firstDelayMs = 1000) {
    const delayMs = Math.max(firstDelayMs * 2 ** (failures - 1), this.failingForMs)
    return Math.max(Math.min(delayMs, MAX_DELAY_MS) * spread, this.earliestRetryAt - performance.now())
  }
}

/** For requests to the main service. */
export const retryDelays = new RetryDelays()

/**
 * Repeats the attempt while it returns "unreachable". The delay between attempts grows, but ends early when the
 * connection returns.
 */
export async function retryWhileUnreachable<Outcome>(
  attempt: () => Promise<Outcome | 'unreachable'>,
  isCancelled: () => boolean,
  firstDelayMs?: number,
) {
  for (let failures = 1; ; failures++) {
    const outcome = await attempt()
    if (isCancelled()) return 'cancelled'
    if (outcome !== 'unreachable') return outcome
    await waitOrReconnect(retryDelays.getMs(failures, firstDelayMs))
    if (isCancelled()) return 'cancelled'
  }
}
