/** A wheel event after a longer break than this starts a new gesture. */
const BREAK_MS = 150
/** After its start, a gesture can speed up for this long. */
const ACCELERATION_MS = 400
/** On some systems, a slow notch of a mouse wheel scrolls by no more than this. */
const MIN_DISTANCE_PX = 4

export interface WheelStep {
  distancePx: number
  timeMs: number
}

/**
 * Groups wheel events into gestures. A gesture can be a single notch of a mouse wheel, a wheel that keeps spinning, or
 * a swipe on a trackpad with the momentum that follows it.
 */
export function createWheelGestures() {
  let lastTimeMs = Number.NEGATIVE_INFINITY
  let distancePx = 0
  let startMs: number | undefined
  let speed = 0
  let lowestSpeed = Number.POSITIVE_INFINITY

  function reset() {
    distancePx = 0
    startMs = undefined
    lowestSpeed = Number.POSITIVE_INFINITY
  }

  /** Returns true for exactly one event of each gesture. */
  return (step: WheelStep) => {
    const isAfterBreak = step.timeMs - lastTimeMs > BREAK_MS
    lastTimeMs = step.timeMs
    speed = isAfterBreak ? Math.abs(step.distancePx) : speed * 0.7 + Math.abs(step.distancePx) * 0.3
    if (startMs !== undefined && step.timeMs - startMs > ACCELERATION_MS)
      lowestSpeed = Math.min(lowestSpeed, speed)
    // A swipe can follow the momentum of the previous one without a break. Then only the higher speed reveals the new
    // swipe.
    if (isAfterBreak || speed > 2 * lowestSpeed + MIN_DISTANCE_PX) reset()
    distancePx += step.distancePx
    if (startMs !== undefined || Math.abs(distancePx) < MIN_DISTANCE_PX) return false
    startMs = step.timeMs
    return true
  }
}
