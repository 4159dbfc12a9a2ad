const MAX_DELAY_MS = 30_000

/** The first retry is immediate, then the delay grows exponentially. `failures` counts those before the latest one. */
export const getRetryDelayMs = (failures: number) =>
  failures === 0 ? 0 : Math.min(1000 * 2 ** (failures - 1), MAX_DELAY_MS)
