const HOME = '/'

/**
 * Call this before you open the home screen together with another screen on top of it. The router only adds a history
 * entry for the screen on top, so "Back" would otherwise skip the home screen.
 */
export const replaceEntryWithHome = () => window.history.replaceState(null, '', HOME)

/** Makes "Back" open the home screen if the current screen is the only one in the navigation state. */
export function insertHomeEntry() {
  const { href } = window.location
  replaceEntryWithHome()
  window.history.pushState(null, '', href)
}
