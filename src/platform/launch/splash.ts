import * as SplashScreen from 'expo-splash-screen'
import { Platform } from 'react-native'

let isHeld = false

/** Keeps the launch picture until `hideSplash`. */
export function holdSplash() {
  isHeld = true
  SplashScreen.preventAutoHideAsync().catch(() => {
    // Without it the start merely shows an empty screen for a moment.
  })
  SplashScreen.setOptions({ fade: true, duration: 200 })
}

export async function hideSplash() {
  isHeld = false
  SplashScreen.hide()
}

/** Android draws the launch picture over modals, too. */
export const doesSplashCoverModals = () => isHeld && Platform.OS === 'android'
