import { router } from 'expo-router'

let hasRequestedRestart = false

/** True after a change that needs a restart. Reset by the restart, which in browsers is a reload of the page. */
export const isRestartPending = () => hasRequestedRestart

export const devMenuOnly = {
  /** Call this after each change that only takes effect after a restart. */
  navigateToRestartScreen() {
    hasRequestedRestart = true
    router.push('/dev-menu/restart')
  },
}
