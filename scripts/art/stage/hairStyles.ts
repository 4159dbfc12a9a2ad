import { add, dot, mix, scale, smoothstep, subtract, unit, type Vector } from './vectors'

export type HairStyle = {
  /** The number of locks, and of strands in each lock. */
  locks: number
  strands: number
  steps: number
  length: number
  lengthAt?: (root: Vector) => number
  /** Distance between the hair and the head. */
  lift: number
  parting: number
  gravity: number
  /** How strongly the hair follows the shape of the head. */
  hug?: number
  spread: number
  clump: number
  wave: number
  frequency: number
  frizz: number
  /** True if the hair falls around the face, neck and shoulders. */
  falls?: true
  /** Half of the gap between the hair on both sides of the face. */
  faceGap?: number
  /** Centre of the bun. */
  knot?: Vector
  /** Returns the initial direction of a hair. The normal points away from the head. */
  comb: (root: Vector, side: number, random: () => number, normal: Vector) => Vector
  pull?: (p: Vector, side: number, t: number) => Vector
}

/** Projects `direction` onto the scalp and adds a part of the normal. */
const alongScalp = (direction: Vector, normal: Vector, stand: number) =>
  unit(add(unit(subtract(direction, scale(normal, dot(direction, normal)))), scale(normal, stand)))

const long: HairStyle = {
  locks: 560,
  strands: 34,
  steps: 46,
  length: 2.7,
  lift: 0.1,
  parting: 0.16,
  gravity: 0.6,
  spread: 0.07,
  clump: 0.55,
  wave: 0.06,
  frequency: 15,
  frizz: 0.09,
  falls: true,
  comb: (p, side, random) =>
    unit([
      side * (p[2] > 0.2 ? 1.1 : 0.5),
      p[1] > 0.7 ? 0.25 : -0.3,
      p[2] > 0.3 ? -0.5 + 0.3 * random() : -0.35,
    ]),
  pull: (p, side) => (p[1] < -0.9 ? [side * 0.05, 0, 0.14] : [0, 0, 0]),
}

const towards = (knot: Vector): Pick<HairStyle, 'comb' | 'pull' | 'knot'> => ({
  knot,
  comb: (p, _side, _random, normal) => alongScalp(subtract(knot, p), normal, 0.05),
  pull: (p) => scale(unit(subtract(knot, p)), 0.9),
})

const short: HairStyle = {
  locks: 1100,
  strands: 24,
  steps: 12,
  length: 0.5,
  lengthAt: (p) => (p[1] > 0.55 ? 1.15 : mix(0.14, 1, smoothstep(0.2, 0.62, p[1]))),
  lift: 0.1,
  parting: 0.34,
  gravity: 0.02,
  hug: 1.5,
  spread: 0.045,
  clump: 0.45,
  wave: 0.012,
  frequency: 6,
  frizz: 0.08,
  comb: (p, side, random, normal) =>
    alongScalp(
      p[1] > 0.45 ? [side * 0.75 + (random() - 0.5) * 0.5, 0.1, -0.7] : [0, -0.9, -0.35],
      normal,
      p[2] > 0.25 && p[1] > 0.5 ? 0.6 : 0.12,
    ),
}

export const hairStyles = {
  long,
  curls: { ...long, wave: 0.11, frequency: 24, length: 2.1, lift: 0.16, frizz: 0.2, parting: -0.2 },
  bob: {
    ...long,
    length: 1.45,
    wave: 0.03,
    frequency: 9,
    lift: 0.11,
    parting: -0.22,
    clump: 0.4,
    frizz: 0.05,
  },
  updo: {
    ...long,
    falls: undefined,
    locks: 760,
    strands: 26,
    steps: 22,
    length: 1.25,
    lift: 0.07,
    gravity: 0,
    spread: 0.05,
    clump: 0.3,
    wave: 0.012,
    frequency: 8,
    frizz: 0.04,
    ...towards([0, 0.34, -1.2]),
  },
  short,
  tousled: {
    ...short,
    length: 0.62,
    clump: 0.7,
    frizz: 0.14,
    wave: 0.05,
    frequency: 9,
    lift: 0.1,
    hug: 1.1,
    parting: -0.2,
  },
  slick: {
    ...short,
    length: 0.75,
    lift: 0.05,
    clump: 0.3,
    frizz: 0.03,
    lengthAt: (p: Vector) => (p[1] > 0.4 ? 1.1 : 0.45),
    comb: (_p: Vector, _s: number, _r: () => number, normal: Vector) =>
      alongScalp([0, 0.1, -1], normal, 0.12),
  },
} satisfies Record<string, HairStyle>
