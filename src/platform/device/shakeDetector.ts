/** A phone at rest measures 1 g. */
const MIN_FORCE_G = 2
/** Putting a phone down or dropping it causes fewer jolts. */
const MIN_JOLTS = 4
const TIME_SPAN_MS = 1000

/** The force along each axis, in g. */
interface Acceleration {
  x: number
  y: number
  z: number
}

/** Returns a function that takes each measured acceleration, and returns true once the phone has been shaken. */
export function createShakeDetector() {
  let jolts: number[] = []
  return ({ x, y, z }: Acceleration, now: number) => {
    if (Math.hypot(x, y, z) < MIN_FORCE_G) return false
    jolts = [...jolts.filter((at) => now - at < TIME_SPAN_MS), now]
    if (jolts.length < MIN_JOLTS) return false
    jolts = []
    return true
  }
}
