import * as SplashScreen from 'expo-splash-screen'

/** Keeps the launch picture until `hideSplash`. */
export function holdSplash() {
  SplashScreen.preventAutoHideAsync().catch(() => {
    // Without it the start merely shows an empty screen for a moment.
  })
  SplashScreen.setOptions({ fade: true, duration: 200 })
}

export const hideSplash = async () => SplashScreen.hide()
