import { getItem } from 'expo-secure-store'
import { AppRegistry, AppState, Platform } from 'react-native'

/** True if the iPhone hasn't been unlocked since its last restart. Until then, apps can't read stored data. */
function isStorageLocked() {
  try {
    getItem('deviceId')
    return false
  } catch (error) {
    return /interaction is not allowed/i.test(String(error))
  }
}

/**
 * Calls `start` when the app's storage can be read. A push can launch the app before an iPhone is first unlocked after
 * a restart. All stored data would then seem to be missing, and the app would create a new viewer.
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
