import { setTimeout as sleep } from 'node:timers/promises'

const longestPauseInMs = 30_000
const memoryInMs = 3_600_000

/**
 * Tells the developer code from guesses. Each wrong one doubles the pause before the next is looked at; of those that
 * wait together one gets its turn, and the others count as wrong.
 */
export function createCodeCheck(developerCode: string | undefined) {
  // The app sends the code that it knows with each request: one that is known to be wrong is no new guess.
  const wrongCodes = new Set<string>()
  let pauseInMs = 5
  let lastGuess = 0

  return async (code: unknown) => {
    if (!developerCode || typeof code !== 'string' || wrongCodes.has(code)) return false
    const guessesBefore = wrongCodes.size
    const left = lastGuess + pauseInMs - Date.now()
    if (left > 0) await sleep(left)
    if (wrongCodes.size > guessesBefore) return false
    if (code === developerCode) return true

    const isLongAgo = Date.now() - lastGuess > memoryInMs
    pauseInMs = isLongAgo ? 10 : Math.min(2 * pauseInMs, longestPauseInMs)
    lastGuess = Date.now()
    wrongCodes.add(code)
    return false
  }
}
