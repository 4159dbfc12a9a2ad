/** Returns 0 for no failures, then the first delay, and twice as much after each further failure. */
export const getRetryDelayMs = (failures: number, maxDelayMs: number, firstDelayMs = 1000) =>
  failures === 0 ? 0 : Math.min(firstDelayMs * 2 ** (failures - 1), maxDelayMs)
