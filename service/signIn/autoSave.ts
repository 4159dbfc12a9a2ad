import { setTimeout as sleep } from 'node:timers/promises'

const MIN_DELAY_MS = 500
const RETRY_DELAY_MS = 5000

interface AccountsSource {
  /** Resolves when the emulator has its accounts. It has none while it restarts, so saving would empty the file. */
  whenReady: () => Promise<void>
  save: () => Promise<void>
}

/** Saves the accounts a short time after they have changed, and again after an error. */
export function createAutoSave({ whenReady, save }: AccountsSource) {
  const closing = new AbortController()
  let hasChanges = false
  let hasReportedError = false
  let delayMs = MIN_DELAY_MS
  let saving: Promise<void> | undefined

  async function saveChanges() {
    while (hasChanges) {
      // `close` ends this delay.
      await sleep(delayMs, undefined, { signal: closing.signal }).catch(() => {})
      const isLastAttempt = closing.signal.aborted
      try {
        await whenReady()
        hasChanges = false
        const startTime = performance.now()
        await save()
        // The emulator can't handle requests while it exports its accounts, so spend at most half of the time on exports.
        // A longer delay would lose more accounts if the service is killed.
        delayMs = Math.max(MIN_DELAY_MS, performance.now() - startTime)
        hasReportedError = false
      } catch (error) {
        hasChanges = !isLastAttempt
        delayMs = RETRY_DELAY_MS
        if (!hasReportedError) {
          const { message } = error as Error
          console.error(`Sign-in accounts can't be saved. The previous file is unchanged: ${message}`)
        }
        hasReportedError = true
      }
    }
    saving = undefined
  }

  return {
    /** Call it whenever an account has changed. */
    schedule: () => {
      hasChanges = true
      saving ??= saveChanges()
    },
    /** Saves the latest changes immediately. */
    close: async () => {
      closing.abort()
      await saving
    },
  }
}
