const MAX_DELAY_MS = 30_000

/** Returns 0 for no failures, and then 1 s, 2 s, 4 s and so on, up to 30 s. */
export const getRetryDelayMs = (failures: number) =>
  failures === 0 ? 0 : Math.min(1000 * 2 ** (failures - 1), MAX_DELAY_MS)
