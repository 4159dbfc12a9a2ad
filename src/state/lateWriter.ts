import { AppState } from 'react-native'

/**
 * Combines all changes within `delay` ms into one write. Writes immediately when the app leaves the foreground, because
 * the system can kill an app in the background at any time.
 */
export function createLateWriter(write: () => void, delay: number) {
  let pending: ReturnType<typeof setTimeout> | undefined

  function cancel() {
    clearTimeout(pending)
    pending = undefined
  }
  function writeNow() {
    cancel()
    write()
  }
  AppState.addEventListener('change', (appState) => {
    if (appState !== 'active' && pending !== undefined) writeNow()
  })

  return {
    schedule() {
      if (AppState.currentState === 'background') writeNow()
      else pending ??= setTimeout(writeNow, delay)
    },
    writeNow,
    cancel,
  }
}
