import { Accelerometer } from 'expo-sensors'
import { createShakeDetector } from './shakeDetector'

const INTERVAL_MS = 100

/** Calls back each time the viewer shakes the phone. Returns a function that unsubscribes. */
export function onShake(callback: () => void) {
  const detect = createShakeDetector()
  Accelerometer.setUpdateInterval(INTERVAL_MS)
  const subscription = Accelerometer.addListener((acceleration) => {
    if (detect(acceleration, performance.now())) callback()
  })
  return () => subscription.remove()
}
