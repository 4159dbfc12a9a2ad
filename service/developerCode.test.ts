/** @jest-environment node */
import { createCodeCheck } from './developerCode'

const guesses = Array.from({ length: 600 }, (_, index) => `guess ${index}`)
const minutes = (count: number) => count * 60_000

// Node's own "timers/promises" isn't among those that can be moved.
jest.mock('node:timers/promises', () => ({
  setTimeout: (ms: number) => new Promise((resolve) => setTimeout(resolve, ms)),
}))
beforeEach(() => void jest.useFakeTimers())
afterEach(() => void jest.useRealTimers())

it('leaves no room for guessing, however many come together', async () => {
  const isCode = createCodeCheck('open sesame')
  const together = Promise.all([...guesses, 'open sesame'].map(isCode))
  await jest.advanceTimersByTimeAsync(minutes(1))
  expect((await together).some(Boolean)).toBe(false)

  let asked = 0
  const inTurn = (async () => {
    for (const guess of guesses.slice(1)) {
      await isCode(guess)
      asked += 1
    }
  })()
  await jest.advanceTimersByTimeAsync(minutes(10))
  expect(asked).toBeLessThan(40)
  await jest.advanceTimersByTimeAsync(minutes(600))
  await inTurn
})

it('lets a tester in who mistyped, and asks nobody else to wait', async () => {
  const isCode = createCodeCheck('open sesame')
  expect(await isCode('opensesame')).toBe(false)
  expect(await isCode('opensesame')).toBe(false)
  expect(await isCode(undefined)).toBe(false)
  const answers = Promise.all(['open sesame', 'open sesame'].map(isCode))
  await jest.advanceTimersByTimeAsync(100)
  expect(await answers).toEqual([true, true])
  expect(await isCode('open sesame')).toBe(true)
  expect(await createCodeCheck(undefined)(undefined)).toBe(false)
})
