import { RetryQueue, retryQueue } from './retry'

/** For tests with fake timers, which set the clock back to 0: the queue would otherwise wait for its earlier times. */
export function resetRetryQueue() {
  Object.assign(retryQueue, new RetryQueue())
  // A new queue has no property for the start of an outage, so `Object.assign` doesn't reset it.
  retryQueue.handleResponse(new Response())
}
