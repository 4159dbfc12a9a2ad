import { createShakeDetector } from './shakeDetector'

/** Returns how often the detector reports a shake. The forces are measured ten times a second. */
const countShakes = (forces: number[]) => {
  const detect = createShakeDetector()
  return forces.filter((x, index) => detect({ x, y: 0, z: 0 }, index * 100)).length
}

it.each([
  ['a phone in the hand', [1, 1.2, 0.9, 1.4, 1, 0.8, 1.1, 1], 0],
  ['a dropped phone', [1, 0, 0, 4, 2.5, 1, 1], 0],
  ['jolts on a bad road', [2.1, 1, 1, 1, 1, 2.1, 1, 1, 1, 1, 1, 2.1, 1, 1, 1, 1, 2.1], 0],
  ['a shake', [1, -2.5, 2.6, 1, -2.4, 2.5, 1, 1], 1],
])('detects how often the phone was shaken: %s', (_, forces, shakes) =>
  expect(countShakes(forces)).toBe(shakes),
)
