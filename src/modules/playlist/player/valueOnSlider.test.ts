import { valueOnSlider } from './valueOnSlider'

test.each([
  { positionMillis: 3000, durationMillis: 12_000, value: 0.25 },
  { positionMillis: 3000, durationMillis: 0, value: 0 },
  { positionMillis: 3000, durationMillis: Number.NaN, value: 0 },
  { positionMillis: 13_000, durationMillis: 12_000, value: 1 },
])('places $positionMillis of $durationMillis ms at $value', ({ value, ...info }) => {
  expect(valueOnSlider(info)).toBe(value)
})
