import { getItem } from 'expo-secure-store'
import { AppRegistry, AppState, Platform } from 'react-native'

/** After an iPhone has started, neither its keychain nor its files can be read until it is unlocked once. */
function isStorageLocked() {
  try {
    getItem('deviceId')
    return false
  } catch (error) {
    return /interaction is not allowed/i.test(String(error))
  }
}

/**
 * Starts the app once its storage can be read. A push can launch it on an iPhone that wasn't unlocked yet: all stores
 * would seem empty, and the app would create a new viewer.
 */
export function startWhenUnlocked(start: () => void) {
  if (Platform.OS !== 'ios' || AppState.currentState !== 'background' || !isStorageLocked()) return start()

  let show = () => {}
  AppRegistry.registerRunnable('main', (parameters) => {
    show = () => AppRegistry.runApplication('main', parameters)
  })
  const subscription = AppState.addEventListener('change', (state) => {
    if (state !== 'active' && isStorageLocked()) return
    subscription.remove()
    start()
    show()
  })
}
