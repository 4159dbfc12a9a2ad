import { Accelerometer } from 'expo-sensors'
import { createShakeDetector } from './shakeDetector'

const INTERVAL = 100

/** Calls back each time that the viewer shakes the phone; gives a function that ends it. */
export function onShake(callback: () => void) {
  const detect = createShakeDetector()
  Accelerometer.setUpdateInterval(INTERVAL)
  const subscription = Accelerometer.addListener((acceleration) => {
    if (detect(acceleration, performance.now())) callback()
  })
  return () => subscription.remove()
}
