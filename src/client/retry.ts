import { waitOrReconnect } from '@/platform/network/wait'

/** True if the same request may succeed later, for example after a 401 with a new token. */
export const isTemporaryFailure = ({ status }: { status: number }) =>
  status >= 500 || [401, 408, 429].includes(status)

const MAX_DELAY_MS = 64_000
/** Limits `Retry-After`, because a mistaken value could otherwise stop all retries for good. */
const MAX_RETRY_AFTER_MS = 60 * 60_000
/** Differs from device to device, so that they don't all return at the same moment after an outage. */
const spread = 1 + Math.random() / 2

/** Returns how long to wait before a service is asked again. Each service needs an object of its own. */
export class RetryDelays {
  private earliestRetryAt = 0

  /** Call with each response, which may say how long the service needs to recover. */
  readRetryAfter(headers: Headers) {
    const value = headers.get('retry-after')
    if (!value) return
    const delayMs = Number.isNaN(Number(value)) ? Date.parse(value) - Date.now() : Number(value) * 1000
    if (delayMs > 0) this.earliestRetryAt = performance.now() + Math.min(delayMs, MAX_RETRY_AFTER_MS) * spread
  }

  /** The delay doubles with each failure, up to one to one and a half minutes. */
  getMs(failures: number, firstDelayMs = 1000) {
    const delayMs = Math.min(firstDelayMs * 2 ** (failures - 1), MAX_DELAY_MS) * spread
    return Math.max(delayMs, this.earliestRetryAt - performance.now())
  }
}

/** For requests to the main service. */
export const retryDelays = new RetryDelays()

/**
 * Repeats the attempt while it returns "unreachable". The delay between attempts grows, but ends early when the
 * connection returns. `failures` is the number of attempts that have failed before this call.
 */
export async function retryWhileUnreachable<Outcome>(
  attempt: () => Promise<Outcome | 'unreachable'>,
  isCancelled: () => boolean,
  { firstDelayMs = 1000, failures = 0 } = {},
) {
  for (let count = failures + 1; ; count++) {
    const outcome = await attempt()
    if (isCancelled()) return 'cancelled'
    if (outcome !== 'unreachable') return outcome
    await waitOrReconnect(retryDelays.getMs(count, firstDelayMs))
    if (isCancelled()) return 'cancelled'
  }
}
