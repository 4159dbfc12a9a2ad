import * as SplashScreen from 'expo-splash-screen'
import { Platform } from 'react-native'

let isVisible = false

/** Keeps the splash screen visible until `hideSplash` is called. */
export function holdSplash() {
  isVisible = true
  SplashScreen.preventAutoHideAsync().catch(() => {
    // If this fails, the splash screen disappears too early, and the viewer sees an empty screen for a moment.
  })
  SplashScreen.setOptions({ fade: true, duration: 200 })
}

export async function hideSplash() {
  isVisible = false
  SplashScreen.hide()
}

/** Android draws the splash screen on top of modals, too. */
export const doesSplashCoverModals = () => isVisible && Platform.OS === 'android'
