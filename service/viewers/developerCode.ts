import { setTimeout as sleep } from 'node:timers/promises'

const FIRST_DELAY_MS = 10
const MAX_DELAY_MS = 30_000
const RESET_AFTER_MS = 3_600_000

/**
 * Checks the developer code, and slows down guessing: each wrong code doubles the delay before the next check. If
 * several codes are waiting and the first one is wrong, the others are rejected without a check.
 */
export function createCodeCheck(developerCode: string | undefined) {
  // The app sends its stored code with each request. A wrong code only counts as a guess the first time.
  const wrongCodes = new Set<string>()
  let delayMs = 5
  let lastGuessTime = 0

  return async (code: unknown) => {
    if (!developerCode || typeof code !== 'string' || wrongCodes.has(code)) return false
    const wrongCodesBefore = wrongCodes.size
    const remainingMs = lastGuessTime + delayMs - Date.now()
    if (remainingMs > 0) await sleep(remainingMs)
    if (wrongCodes.size > wrongCodesBefore) return false
    if (code === developerCode) return true

    const isLongAgo = Date.now() - lastGuessTime > RESET_AFTER_MS
    delayMs = isLongAgo ? FIRST_DELAY_MS : Math.min(2 * delayMs, MAX_DELAY_MS)
    lastGuessTime = Date.now()
    wrongCodes.add(code)
    return false
  }
}
