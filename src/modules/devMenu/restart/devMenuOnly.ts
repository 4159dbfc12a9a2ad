import { router } from 'expo-router'

let hasRequestedRestart = false

/** False after a browser has reloaded the restart screen, which is the restart. */
export const isRestartPending = () => hasRequestedRestart

export const devMenuOnly = {
  /** Call it after each change that needs a restart. */
  navigateToRestartScreen() {
    hasRequestedRestart = true
    router.push('/dev-menu/restart')
  },
}
