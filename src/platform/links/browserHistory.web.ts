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
 * Replaces the current screen with the home screen. If `insertHomeEntry` has already added the home screen to the
 * browser's history, this function goes back to it instead of adding it again.
 */
export function returnToHomeEntry(openHome: () => void) {
  if (window.history.state?.id !== ABOVE_HOME_ID) return openHome()
  // Remove the id, so that a second tap doesn't go back one page too far.
  window.history.replaceState(null, '')
  window.history.back()
}
