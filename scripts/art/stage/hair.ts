/*
 * Grows hair as line segments for the GPU. Roots are scattered over an ellipsoid that stands for
 * the skull, and those below the hairline are dropped. Each remaining root grows a lock step by
 * step under the forces of its style, and each lock is then copied into many strands with small
 * offsets and waves. One seeded random generator runs through all of this, so an added, removed or
 * reordered call to it changes all hair that follows.
 */
import type { HairStyle } from './hairStyles'
import {
  add,
  mix,
  pushOffRod,
  pushOut,
  scale,
  seededRandom,
  smoothstep,
  subtract,
  unit,
  type Vector,
} from './vectors'

const skull: Vector = [0, 0.34, -0.12]
const skullRadii: Vector = [0.765, 0.815, 0.945]
const around = (off: number): Vector => [skullRadii[0] + off, skullRadii[1] + off, skullRadii[2] + off]

/** Height of the hairline, by the angle around the head. 0 is the direction of the nose. */
const hairline = (angle: number, male: boolean) => {
  // Pairs of angle and height, in ascending order of angle. The last angle exceeds pi, the largest
  // that `atan2` can return here, so a pair is found for each root.
  const points = [
    [0, 0.76],
    [0.45, 0.73],
    [0.8, 0.56],
    [1.02, 0.32],
    [1.2, male ? -0.15 : 0.02],
    [1.42, male ? -0.18 : 0],
    [1.62, 0.14],
    [1.95, -0.1],
    [2.3, -0.42],
    [3.2, -0.55],
  ] as const
  // At angle 0 both ends are the first pair, and the check below avoids 0 / 0. At 0.225, halfway
  // between the first two pairs, the height is 0.745.
  const next = points.findIndex(([at]) => angle <= at)
  const [a, low] = points[Math.max(0, next - 1)] ?? points[0]
  const [b, high] = points[next] ?? points[9]
  return b === a ? low : mix(low, high, (angle - a) / (b - a))
}

/**
 * Pushes a point out of the shapes of face, neck, chest and shoulders in turn, widened by `off`. A
 * point that is still in front of the face moves 35 % of the way to the edge of the gap, on its
 * lock's own side: with a gap of 0.66, 0.26 becomes 0.4.
 */
const fallAround = (p: Vector, off: number, side: number, gap: number) => {
  let q = pushOut(p, [0, -0.2, 0.16], [0.66 + off * 0.6, 0.84, 0.7])
  q = pushOut(q, [0, -1.4, -0.3], [0.4 + off, 0.8, 0.42 + off])
  q = pushOut(q, [0, -3.1, -0.24], [1.34 + off, 1.62 + off * 0.5, 0.74 + off])
  q = pushOffRod(q, [side * 0.2, -1.8, -0.42], [side * 1.44, -2.18, -0.42], 0.4 + off * 0.8)
  q = pushOffRod(q, [side * 1.44, -2.2, -0.42], [side * 1.62, -5, -0.3], 0.42 + off * 0.8)
  const inFace = q[2] > 0.05 && q[1] < 0.58 && Math.abs(q[0]) < gap
  return inFace ? ([side * mix(Math.abs(q[0]), gap, 0.35), q[1], q[2] - 0.02] as Vector) : q
}

/** Collects strands as line segments for the hair's vertex shader. */
export const newStrands = () => {
  const positions: number[] = []
  const tangents: number[] = []
  const tones: number[] = []
  const segments: number[] = []
  return {
    // Expects at least two points, because one would make `t` 0 / 0. Tangents come from both
    // neighbours, or from the only one at an end. After a strand of three points, the next one
    // starts at vertex 3 and adds the segments 3-4 and 4-5, so strands are never joined.
    add: (points: Vector[], tone: (t: number) => number) => {
      const first = positions.length / 3
      points.forEach((p, i) => {
        const t = i / (points.length - 1)
        positions.push(...p)
        tangents.push(...unit(subtract(points[i + 1] ?? p, points[i - 1] ?? p)))
        tones.push(tone(t), t)
        if (i > 0) segments.push(first + i - 1, first + i)
      })
    },
    finish: () => ({
      positions: new Float32Array(positions),
      tangents: new Float32Array(tangents),
      tones: new Float32Array(tones),
      segments: new Uint32Array(segments),
    }),
  }
}

type Lock = { points: Vector[]; side: number; phase: number; tone: number }

const growLock = (root: Vector, style: HairStyle, random: () => number): Lock => {
  // Dividing by the radii turns the ellipsoid into a unit sphere. The skull's x is 0, so only y
  // and z need its centre subtracted.
  const normal = unit([
    root[0] / skullRadii[0],
    (root[1] - skull[1]) / skullRadii[1],
    (root[2] - skull[2]) / skullRadii[2],
  ])
  const side = root[0] >= style.parting ? 1 : -1
  const length = style.lengthAt?.(root) ?? 1
  const lift = style.lift * (0.35 + 0.9 * random()) * Math.min(1, length)
  const step = (style.length * (0.86 + 0.28 * random()) * length) / style.steps
  const points = [root]
  let p = root
  let direction = style.comb(root, side, random, normal)
  for (let i = 0; i < style.steps; i++) {
    const t = i / style.steps
    // Forces are multiplied by the step's length, so that a style with more, shorter steps bends
    // about as much. The first two steps feel only 30 % of gravity, which lets the hair leave the
    // scalp in its combed direction.
    const weight = style.gravity * (i < 2 ? 0.3 : 1) * step * 6
    direction = unit(add(direction, [0, -weight, 0]))
    if (style.hug) {
      const outward = unit([p[0], p[1] - skull[1], p[2] - skull[2]])
      direction = unit(add(direction, scale(outward, -style.hug * t * step * 6)))
    }
    if (style.pull) direction = unit(add(direction, scale(style.pull(p, side, t), step * 6)))
    // The distance from the skull grows from 0.012 at the root to the full lift at 18 % of the
    // length.
    const off = lift * smoothstep(0, 0.18, t) + 0.012
    let next = pushOut(add(p, scale(direction, step)), skull, around(off))
    if (style.knot) next = pushOut(next, style.knot, [0.3 - off, 0.33 - off, 0.27 - off])
    if (style.falls) next = fallAround(next, off, side, style.faceGap ?? 0.66)
    // Mostly follows the way the point really moved after the pushes, so that the hair slides
    // along a surface instead of running into it again.
    direction = unit(add(scale(direction, 0.35), scale(unit(subtract(next, p)), 0.65)))
    points.push(next)
    p = next
  }
  return { points, side, phase: random() * 6.28, tone: random() }
}

export const growHair = (style: HairStyle, male: boolean, underHat: boolean, seed: number) => {
  const random = seededRandom(seed)
  const locks: Lock[] = []
  // Draws new roots until enough are accepted, so `style.locks` is the final number and not the
  // number of attempts.
  while (locks.length < style.locks) {
    const height = random() * 2 - 1
    const angle = random() * 6.2832
    // An even height and an even angle give an even spread over a sphere, without crowding at the
    // poles.
    const ring = Math.sqrt(1 - height * height)
    const root = add(skull, [
      ring * Math.cos(angle) * skullRadii[0],
      height * skullRadii[1],
      ring * Math.sin(angle) * skullRadii[2],
    ])
    // The absolute x makes the hairline the same on both sides.
    const line = hairline(Math.atan2(Math.abs(root[0]), root[2]), male)
    if (root[1] >= line && !(underHat && root[1] > 0.5)) locks.push(growLock(root, style, random))
  }

  const strands = newStrands()
  for (const lock of locks) {
    for (let strand = 0; strand < style.strands; strand++) {
      // The square root spreads strands evenly over the disc. Without it they would crowd around
      // the middle of the lock.
      const width = style.spread * Math.sqrt(random())
      const turn = random() * 6.28
      const offset: Vector = [Math.cos(turn) * width, (random() - 0.5) * width, Math.sin(turn) * width]
      const phase = lock.phase + (random() - 0.5) * style.frizz * 6
      const tone = 0.62 + 0.38 * lock.tone + 0.35 * (random() - 0.5)
      // Strands end at 75 to 100 % of the lock, so that its tip is uneven.
      const last = Math.max(2, Math.round(style.steps * (0.75 + 0.25 * random())))
      const points = lock.points.slice(0, last + 1).map((base, i): Vector => {
        const t = i / style.steps
        // Strands draw together towards the tip: with a clump of 0.55, offsets shrink to 45 % of
        // their size.
        const apart = 1 - style.clump * smoothstep(0.05, 0.9, t)
        const wave = style.wave * smoothstep(0.12, 0.7, t)
        const p: Vector = [
          base[0] + offset[0] * apart + Math.sin(t * style.frequency + phase) * wave * lock.side * 0.9,
          base[1] + offset[1] * apart * 0.6,
          base[2] + offset[2] * apart + Math.cos(t * style.frequency * 1.07 + phase) * wave * 0.7,
        ]
        // Offset and wave can carry a strand into the head again, although its lock was kept
        // outside.
        return pushOut(p, skull, around(0.008))
      })
      strands.add(points, (t) => tone * mix(0.55, 1.1, smoothstep(0, 0.5, t)))
    }
  }
  return strands.finish()
}
