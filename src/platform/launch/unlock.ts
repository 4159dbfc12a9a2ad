import { getItem } from 'expo-secure-store'
import { AppRegistry, AppState, Platform } from 'react-native'

/** True until the iPhone is first unlocked after a restart. Before that, apps can't read its keychain or files. */
function isStorageLocked() {
  try {
    getItem('deviceId')
    return false
  } catch (error) {
    return /interaction is not allowed/i.test(String(error))
  }
}

/**
 * Calls `start` once the app's storage can be read. A push can launch the app on an iPhone that wasn't unlocked since
 * it was switched on. All stored data would seem to be missing, and the app would create a new viewer.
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
