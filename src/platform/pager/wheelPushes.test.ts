import { createWheelPushes, type WheelStep } from './wheelPushes'

const spin = (count: number, size: (step: number) => number, from = 0, every = 16): WheelStep[] =>
  Array.from({ length: count }, (_, step) => ({ size: size(step), at: from + step * every }))

/** Fingers on a trackpad, and what follows when they have left it. */
const flick = (from: number) => spin(70, (step) => (step < 8 ? 2 + step * 8 : 60 * 0.94 ** (step - 8)), from)

test.each([
  { name: 'a notch', steps: [{ size: 100, at: 0 }], pushes: 1 },
  { name: 'a slow notch', steps: [{ size: 4, at: 0 }], pushes: 1 },
  { name: 'a notch in small steps', steps: spin(8, () => 12), pushes: 1 },
  { name: 'three notches, one by one', steps: spin(3, () => 100, 0, 200), pushes: 3 },
  { name: 'a wheel that spins freely', steps: spin(200, (step) => (step % 7 ? 120 : 240)), pushes: 1 },
  { name: 'a finger that only rests', steps: spin(3, (step) => (step % 2 ? 1 : -1)), pushes: 0 },
  { name: 'a flick', steps: flick(0), pushes: 1 },
  { name: 'a flick into the end of another', steps: [...flick(0).slice(0, 40), ...flick(690)], pushes: 2 },
])('$name: $pushes', ({ steps, pushes }) => {
  expect(steps.filter(createWheelPushes())).toHaveLength(pushes)
})
