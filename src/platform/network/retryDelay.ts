const LONGEST_WAIT = 30_000

/** In ms, after so many failures before this one: at once, then longer and longer. */
export const getRetryDelayMs = (failures: number) =>
  failures === 0 ? 0 : Math.min(1000 * 2 ** (failures - 1), LONGEST_WAIT)
