import { router } from 'expo-router'

let isRestartDue = false

/** False in a browser that has reloaded the restart screen: the restart is done then. */
export const wasRestartAskedFor = () => isRestartDue

export const devMenuOnly = {
  /** Ends each change that counts from the next start. */
  navigateToRestartScreen() {
    isRestartDue = true
    router.push('/dev-menu/restart')
  },
}
