import { router } from 'expo-router'

let hasRequestedRestart = false

/** True after a change that needs a restart, until the app has restarted. */
export const isRestartPending = () => hasRequestedRestart

export const devMenuOnly = {
  /** Call this after each change that only takes effect after a restart. */
  navigateToRestartScreen() {
    hasRequestedRestart = true
    router.push('/dev-menu/restart')
  },
}
