/**
 * Call this before you open the home screen together with another screen on top of it. The router only adds a history
 * entry for the screen on top, so "Back" would otherwise skip the home screen.
 */
export const replaceEntryWithHome = () => window.history.replaceState(null, '', '/')

/** Id of the history entry that `insertHomeEntry` adds. The router doesn't change it, even after a reload. */
const ABOVE_HOME_ID = 'above-home'

/** Adds the home screen to the browser's history, before the current page, so that "Back" opens it. */
export function insertHomeEntry(home: string) {
  const { href } = window.location
  window.history.replaceState(null, '', home)
  window.history.pushState({ id: ABOVE_HOME_ID }, '', href)
}

/**
 * Call this to replace the current screen with the home screen. If `insertHomeEntry` has already added the home screen
 * to the browser's history, this goes back to it. Otherwise the history would contain the home screen twice.
 */
export function returnToHomeEntry(openHome: () => void) {
  if (window.history.state?.id !== ABOVE_HOME_ID) return openHome()
  // Removes the id, because a second tap would otherwise go back once more.
  window.history.replaceState(null, '')
  window.history.back()
}
