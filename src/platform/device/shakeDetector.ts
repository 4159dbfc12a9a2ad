/** In g: what a lying phone feels is 1. */
const FORCE = 2
/** A phone that is put down or dropped feels fewer jolts. */
const JOLTS = 4
const TIME_SPAN = 1000

interface Acceleration {
  x: number
  y: number
  z: number
}

/** Is told the phone's acceleration again and again; answers true when it has been shaken. */
export function createShakeDetector() {
  let jolts: number[] = []
  return ({ x, y, z }: Acceleration, now: number) => {
    if (Math.hypot(x, y, z) < FORCE) return false
    jolts = [...jolts.filter((at) => now - at < TIME_SPAN), now]
    if (jolts.length < JOLTS) return false
    jolts = []
    return true
  }
}
