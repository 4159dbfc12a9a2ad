interface Timer {
  run: () => void
  due: number
  /** In ms; for those that come again. */
  interval?: number
  handle?: NodeJS.Timeout
}

/** The phone's time and its timers: a minute there can pass in a moment. */
export function createClock() {
  const started = performance.now()
  const timers = new Map<number, Timer>()
  let skipped = 0
  let last = 0
  const now = () => performance.now() - started + skipped

  function plan(id: number, timer: Timer) {
    clearTimeout(timer.handle)
    timer.handle = setTimeout(() => fire(id, timer), timer.due - now())
  }
  function fire(id: number, timer: Timer) {
    if (timer.interval === undefined) stopTimer(id)
    else {
      timer.due = now() + Math.max(timer.interval, 1)
      plan(id, timer)
    }
    timer.run()
  }
  function stopTimer(id: number) {
    clearTimeout(timers.get(id)?.handle)
    timers.delete(id)
  }

  return {
    now,
    startTimer(run: () => void, ms = 0, repeats = false) {
      const id = ++last
      const timer = { run, due: now() + ms, interval: repeats ? ms : undefined }
      timers.set(id, timer)
      plan(id, timer)
      return id
    },
    stopTimer,
    async pass(ms: number) {
      const end = now() + ms
      while (now() < end) {
        let next: [number, Timer] | undefined
        for (const entry of timers) if (!next || entry[1].due < next[1].due) next = entry
        skipped += Math.max(Math.min(next?.[1].due ?? end, end) - now(), 0)
        if (next && next[1].due <= now()) fire(...next)
        // What it has set going goes first.
        await new Promise(setImmediate)
      }
      for (const [id, timer] of timers) plan(id, timer)
    },
    stop() {
      for (const id of timers.keys()) stopTimer(id)
    },
  }
}
