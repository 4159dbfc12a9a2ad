import { waitOrReconnect } from '@/platform/network/wait'

/** True if the same request may succeed later, for example after a 401 with a new token. */
export const isTemporaryFailure = ({ status }: { status: number }) =>
  status >= 500 || [401, 408, 429].includes(status)

const MAX_DELAY_MS = 60_000
/** Limits `Retry-After`, because a mistaken value could otherwise stop all retries for good. */
const MAX_RETRY_AFTER_MS = 60 * 60_000
/** Differs from device to device, so that they don't all return at the same moment after an outage. */
const spread = 1 + Math.random() * 0.4

/** Returns how long a response asks to wait. Compares dates with the service's clock, because the device's can be wrong. */
export function readRetryAfter(retryAfter: string | null | undefined, date: string | null | undefined) {
  if (!retryAfter) return 0
  const seconds = Number(retryAfter)
  const delayMs = Number.isNaN(seconds)
    ? Date.parse(retryAfter) - (Date.parse(date ?? '') || Date.now())
    : seconds * 1000
  return delayMs > 0 ? Math.min(delayMs, MAX_RETRY_AFTER_MS) * spread : 0
}

/** Longer than any delay between two retries. After this time without a failure, an outage counts as over. */
const OUTAGE_MEMORY_MS = 2 * 60_000

/** Decides how long to wait before a service is asked again. Create one object for each service. */
export class RetryDelays {
  /** The routes that have failed since the last successful response, with the time of their first failure. */
  private readonly failingRoutes = new Map<string, number>()
  private lastFailureAt = Number.NEGATIVE_INFINITY
  private earliestRetryAt = 0

  /** While at most `maxBrokenRoutes` routes fail, they must not delay the others, because the service itself works. */
  constructor(private readonly maxBrokenRoutes: number) {}

  /** True if the last response was a failure, and isn't older than `OUTAGE_MEMORY_MS`. */
  get isFailing() {
    return performance.now() - this.lastFailureAt < OUTAGE_MEMORY_MS
  }

  private get outageMs() {
    const outageStart = [...this.failingRoutes.values()][this.maxBrokenRoutes]
    return this.isFailing && outageStart !== undefined ? this.lastFailureAt - outageStart : 0
  }

  /** True if the service has failed for half a minute. */
  get isOutage() {
    return this.outageMs > 30_000
  }

  /** Call this for each response. Don't count requests without one, because usually the device is offline. */
  handleResponse(route: string, { status, headers }: Pick<Response, 'status' | 'headers'>) {
    const hasFailed = status >= 500 || status === 429
    if (!hasFailed || !this.isFailing) this.failingRoutes.clear()
    const now = performance.now()
    this.lastFailureAt = hasFailed ? now : Number.NEGATIVE_INFINITY
    if (!hasFailed) return
    if (!this.failingRoutes.has(route)) this.failingRoutes.set(route, now)
    this.earliestRetryAt = now + readRetryAfter(headers.get('retry-after'), headers.get('date'))
  }

  /**
   * The delay doubles with each failure up to the maximum. During an outage, it is at least as long as the outage, and
   * as the service asks for with `Retry-After`.
   */
  getMs(failures: number, firstDelayMs = 1000, maxDelayMs = MAX_DELAY_MS) {
    const delayMs = Math.min(Math.max(firstDelayMs * 2 ** (failures - 1), this.outageMs), maxDelayMs)
    const isWholeService = this.failingRoutes.size > this.maxBrokenRoutes
    return Math.max(delayMs * spread, isWholeService ? this.earliestRetryAt - performance.now() : 0)
  }
}

/** For requests to the main service. */
export const retryDelays = new RetryDelays(2)

/** Requests without a response usually don't reach the service, so they may be repeated more often. */
const MAX_DELAY_WITHOUT_RESPONSE_MS = 10_000

/** Returns how long to wait before a request to the main service is repeated. */
export const getRetryDelayMs = (failures: number, firstDelayMs?: number) =>
  retryDelays.getMs(failures, firstDelayMs, retryDelays.isFailing ? undefined : MAX_DELAY_WITHOUT_RESPONSE_MS)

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
    await waitOrReconnect(getRetryDelayMs(failures, firstDelayMs))
    if (isCancelled()) return 'cancelled'
  }
}
