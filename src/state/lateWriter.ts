import { AppState } from 'react-native'

/**
 * Combines the changes within `delay` ms into one write. Writes immediately when the app leaves the foreground,
 * because it can be killed there at any time.
 */
export function createLateWriter(write: () => void, delay: number) {
  let pending: ReturnType<typeof setTimeout> | undefined

  function drop() {
    clearTimeout(pending)
    pending = undefined
  }
  function writeNow() {
    drop()
    write()
  }
  AppState.addEventListener('change', (appState) => {
    if (appState !== 'active' && pending !== undefined) writeNow()
  })

  return {
    /** Schedules a write. */
    call() {
      if (AppState.currentState === 'background') writeNow()
      else pending ??= setTimeout(writeNow, delay)
    },
    writeNow,
    /** Cancels a scheduled write. */
    drop,
  }
}
