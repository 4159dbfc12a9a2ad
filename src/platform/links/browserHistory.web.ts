const HOME = '/'

/**
 * Call this before you open the home screen together with another screen on top of it. The router only adds a history
 * entry for the screen on top, so "Back" would otherwise skip the home screen.
 */
export const replaceEntryWithHome = () => window.history.replaceState(null, '', HOME)

/** Id of the history entry that `insertHomeEntry` adds. The router doesn't change it, even after a reload. */
const ABOVE_HOME_ID = 'above-home'

/** Adds the home screen to the browser's history, before the current page, so that "Back" opens it. */
export function insertHomeEntry() {
  const { href } = window.location
  replaceEntryWithHome()
  window.history.pushState({ id: ABOVE_HOME_ID }, '', href)
}

let isReturning = false

/**
 * Call this to replace the current screen with the home screen. If `insertHomeEntry` has already added the home screen
 * to the browser's history, this goes back to it. Otherwise the history would contain the home screen twice.
 */
export function openInHomeEntry(openHome: () => void) {
  if (window.history.state?.id !== ABOVE_HOME_ID) return openHome()
  // Ignore a second tap: going back twice would leave the app.
  if (isReturning) return
  isReturning = true
  const handleReturn = (event: PopStateEvent) => {
    isReturning = false
    // Hide this event from the router, which would otherwise open the home screen a second time.
    event.stopImmediatePropagation()
    openHome()
  }
  window.addEventListener('popstate', handleReturn, { capture: true, once: true })
  window.history.back()
}
