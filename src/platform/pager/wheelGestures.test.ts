import { createWheelGestures, type WheelStep } from './wheelGestures'

const spin = (
  count: number,
  getDistance: (step: number) => number,
  startMs = 0,
  intervalMs = 16,
): WheelStep[] =>
  Array.from({ length: count }, (_, step) => ({
    distancePx: getDistance(step),
    timeMs: startMs + step * intervalMs,
  }))

/** A swipe on a trackpad, and its momentum after the fingers were lifted. */
const swipe = (startMs: number) =>
  spin(70, (step) => (step < 8 ? 2 + step * 8 : 60 * 0.94 ** (step - 8)), startMs)

test.each([
  { name: 'a notch', steps: [{ distancePx: 100, timeMs: 0 }], gestures: 1 },
  { name: 'a slow notch', steps: [{ distancePx: 4, timeMs: 0 }], gestures: 1 },
  { name: 'a notch in small steps', steps: spin(8, () => 12), gestures: 1 },
  { name: 'three separate notches', steps: spin(3, () => 100, 0, 200), gestures: 3 },
  { name: 'a wheel that spins freely', steps: spin(200, (step) => (step % 7 ? 120 : 240)), gestures: 1 },
  { name: 'a finger at rest on a trackpad', steps: spin(3, (step) => (step % 2 ? 1 : -1)), gestures: 0 },
  { name: 'a swipe', steps: swipe(0), gestures: 1 },
  {
    name: 'a swipe into the momentum of another',
    steps: [...swipe(0).slice(0, 40), ...swipe(690)],
    gestures: 2,
  },
  {
    name: 'a swipe and one back right after it',
    steps: [
      ...swipe(0).slice(0, 20),
      ...swipe(320).map((step) => ({ ...step, distancePx: -step.distancePx })),
    ],
    gestures: 2,
  },
])('counts $gestures gestures for $name', ({ steps, gestures }) => {
  expect(steps.filter(createWheelGestures())).toHaveLength(gestures)
})
