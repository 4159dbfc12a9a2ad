/** If there was no wheel event for longer than this, the next one starts a new gesture. */
const BREAK_MS = 150
/** A gesture may speed up for this long. A later increase in speed counts as a new gesture. */
const ACCELERATION_MS = 400
/** Shorter movements are ignored. On some systems, turning a mouse wheel by one notch only scrolls this far. */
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

  /** Returns true for exactly one event of each gesture. */
  return (step: WheelStep) => {
    const isAfterBreak = step.timeMs - lastTimeMs > BREAK_MS
    lastTimeMs = step.timeMs
    const lastSpeed = speed
    speed = isAfterBreak ? step.distancePx : speed * 0.7 + step.distancePx * 0.3
    if (startMs !== undefined && step.timeMs - startMs > ACCELERATION_MS)
      lowestSpeed = Math.min(lowestSpeed, Math.abs(speed))
    // After a swipe, a trackpad keeps sending events with decreasing speed. If the speed increases or the direction
    // changes, the viewer has started another swipe.
    const isAnotherSwipe = Math.abs(speed) > 2 * lowestSpeed + MIN_DISTANCE_PX || speed * lastSpeed < 0
    if (isAfterBreak || isAnotherSwipe) {
      distancePx = 0
      startMs = undefined
      lowestSpeed = Number.POSITIVE_INFINITY
    }
    distancePx += step.distancePx
    if (startMs !== undefined || Math.abs(distancePx) < MIN_DISTANCE_PX) return false
    startMs = step.timeMs
    return true
  }
}
