import { getItem } from 'expo-secure-store'
import { AppRegistry, AppState, Platform } from 'react-native'

/** From an iPhone's start to its first unlock nothing can be read, neither from the keychain nor from files. */
function isStorageClosed() {
  try {
    getItem('deviceId')
    return false
  } catch (error) {
    return /interaction is not allowed/i.test(String(error))
  }
}

/**
 * A push may start the app on a phone that is still locked. It would take its stores for empty, and the viewer for a
 * new one: so it begins once they open.
 */
export function startWhenUnlocked(start: () => void) {
  if (Platform.OS !== 'ios' || AppState.currentState !== 'background' || !isStorageClosed()) return start()

  let show = () => {}
  AppRegistry.registerRunnable('main', (parameters) => {
    show = () => AppRegistry.runApplication('main', parameters)
  })
  const subscription = AppState.addEventListener('change', (state) => {
    if (state !== 'active' && isStorageClosed()) return
    subscription.remove()
    start()
    show()
  })
}
