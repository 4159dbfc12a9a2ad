/** @jest-environment node */
import { createCodeCheck } from './developerCode'

const guesses = Array.from({ length: 600 }, (_, index) => `guess ${index}`)
const minutes = (count: number) => count * 60_000

// Jest's fake timers don't replace `node:timers/promises`.
jest.mock('node:timers/promises', () => ({
  setTimeout: (ms: number) => new Promise((resolve) => setTimeout(resolve, ms)),
}))
beforeEach(() => void jest.useFakeTimers())
afterEach(() => void jest.useRealTimers())

it('slows down guesses that are sent one by one or simultaneously', async () => {
  const isCode = createCodeCheck('open sesame')
  const simultaneous = Promise.all([...guesses, 'open sesame'].map(isCode))
  await jest.advanceTimersByTimeAsync(minutes(1))
  expect((await simultaneous).some(Boolean)).toBe(false)

  let checked = 0
  const oneByOne = (async () => {
    for (const guess of guesses.slice(1)) {
      await isCode(guess)
      checked += 1
    }
  })()
  await jest.advanceTimersByTimeAsync(minutes(10))
  expect(checked).toBeLessThan(40)
  await jest.advanceTimersByTimeAsync(minutes(600))
  await oneByOne
})

it('accepts the correct code right after a wrong one', async () => {
  const isCode = createCodeCheck('open sesame')
  expect(await isCode('opensesame')).toBe(false)
  expect(await isCode('opensesame')).toBe(false)
  expect(await isCode(undefined)).toBe(false)
  const results = Promise.all(['open sesame', 'open sesame'].map(isCode))
  await jest.advanceTimersByTimeAsync(100)
  expect(await results).toEqual([true, true])
  expect(await isCode('open sesame')).toBe(true)
  expect(await createCodeCheck(undefined)(undefined)).toBe(false)
})
