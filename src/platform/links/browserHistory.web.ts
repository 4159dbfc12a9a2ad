const HOME = '/'

/**
 * Call this before the home screen and another one on top of it open together. The router only adds a history entry for
 * the second, so "Back" would lead to the screen that was there before both.
 */
export const replaceEntryWithHome = () => window.history.replaceState(null, '', HOME)

/** Lets "Back" lead to the home screen from a screen that has nothing beneath it in the navigation state. */
export function insertHomeEntry() {
  const { href } = window.location
  replaceEntryWithHome()
  window.history.pushState(null, '', href)
}
