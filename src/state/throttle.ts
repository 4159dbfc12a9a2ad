/** Runs at once when the last run is long enough ago; a call that comes sooner runs at the end of that time. */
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
    /** Forgets a call that waits. */
    drop() {
      clearTimeout(pending)
      pending = undefined
    },
  }
}
