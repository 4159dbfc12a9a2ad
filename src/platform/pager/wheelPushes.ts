/** In ms without a step, until the next one is another push. */
const REST = 150
/** In ms, in which a push still gains strength. */
const START = 400
/** In px: a slow notch of a mouse is no more on some systems. */
const SHORTEST = 4

export interface WheelStep {
  /** In px. */
  size: number
  /** In ms. */
  at: number
}

/**
 * Tells where a push of the wheel begins. One push may be a single notch, the many small steps of a trackpad with those
 * that follow the lifted fingers, or a wheel that spins on.
 */
export function createWheelPushes() {
  let last = Number.NEGATIVE_INFINITY
  let way = 0
  let begun: number | undefined
  let pace = 0
  let slowest = Number.POSITIVE_INFINITY

  function end() {
    way = 0
    begun = undefined
    slowest = Number.POSITIVE_INFINITY
  }

  /** True for one step of each push. */
  return ({ size, at }: WheelStep) => {
    const isRested = at - last > REST
    last = at
    pace = isRested ? Math.abs(size) : pace * 0.7 + Math.abs(size) * 0.3
    if (begun !== undefined && at - begun > START) slowest = Math.min(slowest, pace)
    // Fingers that push anew give no rest between what follows the last push and their own steps.
    if (isRested || pace > 2 * slowest + SHORTEST) end()
    way += size
    if (begun !== undefined || Math.abs(way) < SHORTEST) return false
    begun = at
    return true
  }
}
