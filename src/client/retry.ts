import { waitOrReconnect } from '@/platform/network/wait'

/** True if the same request may succeed later, for example after a 401 with a new token. */
export const isTemporaryFailure = ({ status }: { status: number }) =>
  status >= 500 || [401, 408, 429].includes(status)

/**
 * Repeats the attempt while it returns "unreachable". The delay between attempts grows, but ends early when the
 * connection returns.
 */
export async function retryWhileUnreachable<Outcome>(
  attempt: () => Promise<Outcome | 'unreachable'>,
  isCancelled: () => boolean,
  { firstDelayMs = 1000, maxDelayMs = 10_000 } = {},
) {
  for (let delayMs = firstDelayMs; ; delayMs = Math.min(2 * delayMs, maxDelayMs)) {
    const outcome = await attempt()
    if (isCancelled()) return 'cancelled'
    if (outcome !== 'unreachable') return outcome
    await waitOrReconnect(delayMs)
    if (isCancelled()) return 'cancelled'
  }
}
