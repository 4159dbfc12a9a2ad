/** Calls `run` at most once per interval: immediately if possible, otherwise at the end of the interval. */
export function createThrottle(run: () => void, intervalMillis: number) {
  let lastRun = Number.NEGATIVE_INFINITY
  let pending: ReturnType<typeof setTimeout> | undefined

  function runNow() {
    pending = undefined
    lastRun = performance.now()
    run()
  }

  return {
    call() {
      if (pending !== undefined) return
      const wait = lastRun + intervalMillis - performance.now()
      if (wait <= 0) runNow()
      else pending = setTimeout(runNow, wait)
    },
    /** Cancels a pending call. */
    drop() {
      clearTimeout(pending)
      pending = undefined
    },
  }
}
