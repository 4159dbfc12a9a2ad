import { RetryQueue, retryQueue } from './retry'

/** For tests with fake timers, which set the clock back to 0: the queue would otherwise wait for its earlier times. */
export const resetRetryQueue = () => void Object.assign(retryQueue, new RetryQueue())
