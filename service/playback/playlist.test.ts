/** @jest-environment node */
import { untilLocked } from './playlist'

const episodes = [0, 0, 0, 40, 40, 40].map((cost, id) => ({ id, cost }))

it.each([
  ['ends on the first locked episode', [], 3],
  ['goes on to the next locked one', [3], 4],
  ['stops at a gap', [3, 5], 4],
  ['ends with the series once nothing is locked', [3, 4, 5], 5],
])('%s', (_name, unlocked, last) => {
  expect(untilLocked(episodes, new Set(unlocked)).map(({ id }) => id)).toEqual(
    Array.from({ length: last + 1 }, (_, id) => id),
  )
})
