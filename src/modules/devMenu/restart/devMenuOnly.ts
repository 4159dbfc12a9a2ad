import { router } from 'expo-router'

let hasRequestedRestart = false

/** True until the app restarts. In browsers, reloading the restart screen counts as the restart. */
export const isRestartPending = () => hasRequestedRestart

export const devMenuOnly = {
  /** Call this after each change that only takes effect after a restart. */
  navigateToRestartScreen() {
    hasRequestedRestart = true
    router.push('/dev-menu/restart')
  },
}
