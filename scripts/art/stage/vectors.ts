export type Vector = [number, number, number]

export const add = (a: Vector, b: Vector): Vector => [a[0] + b[0], a[1] + b[1], a[2] + b[2]]
export const subtract = (a: Vector, b: Vector): Vector => [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
export const scale = (a: Vector, s: number): Vector => [a[0] * s, a[1] * s, a[2] * s]
export const dot = (a: Vector, b: Vector) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
export const unit = (a: Vector): Vector => scale(a, 1 / (Math.hypot(...a) || 1))
export const mix = (a: number, b: number, t: number) => a + (b - a) * t
export const smoothstep = (from: number, to: number, x: number) => {
  const t = Math.min(1, Math.max(0, (x - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

/** Moves a point inside an ellipsoid to its surface. */
export const pushOut = (p: Vector, centre: Vector, radii: Vector): Vector => {
  const d = subtract(p, centre)
  const depth = Math.hypot(d[0] / radii[0], d[1] / radii[1], d[2] / radii[2])
  return depth < 1 && depth > 1e-4 ? add(centre, scale(d, 1 / depth)) : p
}

/** Moves a point inside a tapered rod to its surface. */
export const pushOffRod = (p: Vector, from: Vector, to: Vector, radius: number): Vector => {
  const way = subtract(to, from)
  const t = Math.min(1, Math.max(0, dot(subtract(p, from), way) / dot(way, way)))
  const off = subtract(p, add(from, scale(way, t)))
  const distance = Math.hypot(...off)
  return distance < radius && distance > 1e-4 ? add(p, scale(off, radius / distance - 1)) : p
}

/** Returns the same numbers for the same seed, so that pictures can be drawn again. */
export const seededRandom = (seed: number) => {
  let state = seed | 0
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let t = Math.imul(state ^ (state >>> 15), 1 | state)
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296
  }
}
