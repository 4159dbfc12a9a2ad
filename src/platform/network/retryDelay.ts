const MAX_DELAY_MS = 30_000

/** Returns 0 for the first retry, and then grows exponentially. `failures` doesn't include the current one. */
export const getRetryDelayMs = (failures: number) =>
  failures === 0 ? 0 : Math.min(1000 * 2 ** (failures - 1), MAX_DELAY_MS)
