const HOME = '/'

/**
 * Call this before you open the home screen together with another screen on top of it. The router only adds a history
 * entry for the screen on top, so "Back" would otherwise skip the home screen.
 */
export const replaceEntryWithHome = () => window.history.replaceState(null, '', HOME)

/** Marks the entry on top of the home screen. The router keeps an entry's id, even after a reload. */
const ABOVE_HOME_ID = 'above-home'

/** Makes "Back" open the home screen if the current screen is the only one in the navigation state. */
export function insertHomeEntry() {
  const { href } = window.location
  replaceEntryWithHome()
  window.history.pushState({ id: ABOVE_HOME_ID }, '', href)
}

let isReturning = false

/**
 * Call this to replace the current screen with the home screen. If `insertHomeEntry` has added an entry for it, that one
 * is used. Otherwise the viewer would have to leave the home screen twice.
 */
export function openInHomeEntry(openHome: () => void) {
  if (window.history.state?.id !== ABOVE_HOME_ID) return openHome()
  // A second tap would leave the app.
  if (isReturning) return
  isReturning = true
  const handleReturn = (event: PopStateEvent) => {
    isReturning = false
    // The router would open the entry's address, and mount the home screen twice.
    event.stopImmediatePropagation()
    openHome()
  }
  window.addEventListener('popstate', handleReturn, { capture: true, once: true })
  window.history.back()
}
