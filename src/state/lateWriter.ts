import { AppState } from 'react-native'

/**
 * Changes that follow each other within the delay cost one write. Whoever leaves finds all of it again: an app that
 * isn't in front may be ended at any moment, and a browser's page by a reload.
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
    /** Something has changed. */
    call() {
      if (AppState.currentState === 'background') writeNow()
      else pending ??= setTimeout(writeNow, delay)
    },
    writeNow,
    /** Forgets the changes that wait. */
    drop,
  }
}
