interface Timer {
  run: () => void
  due: number
  intervalMs?: number
}

/**
 * A simulated clock with its timers. Its time only passes while `advance` runs, which takes almost no real time. So a
 * minute on the phone takes a moment, and the events of a journey always have the same order.
 */
export function createClock(waitForResponses: () => Promise<void>) {
  const timers = new Map<number, Timer>()
  let now = 0
  let lastId = 0

  function findNext() {
    let next: [id: number, timer: Timer] | undefined
    for (const entry of timers) if (!next || entry[1].due < next[1].due) next = entry
    return next
  }

  return {
    now: () => now,
    startTimer(run: () => void, ms = 0, repeats = false) {
      const id = ++lastId
      timers.set(id, { run, due: now + ms, intervalMs: repeats ? Math.max(ms, 1) : undefined })
      return id
    },
    stopTimer: (id: number) => void timers.delete(id),
    async advance(ms: number) {
      const end = now + ms
      while (true) {
        // Wait for the service's responses first. On a busy machine, the phone's timers would otherwise overtake them.
        await waitForResponses()
        const [id = 0, timer] = findNext() ?? []
        if (!timer || timer.due > end) break
        now = Math.max(timer.due, now)
        if (timer.intervalMs === undefined) timers.delete(id)
        else timer.due = now + timer.intervalMs
        timer.run()
        // The timer may have resolved promises. Let the code that awaits them continue.
        await new Promise(setImmediate)
      }
      now = end
    },
    stop: () => timers.clear(),
  }
}
