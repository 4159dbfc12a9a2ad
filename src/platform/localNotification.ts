import { scheduleNotificationAsync } from 'expo-notifications'
import type { LocalNotification } from './localNotification.types'

/** At once; what a tap on it does is up to whoever listens for taps. */
export async function showNotification({ identifier, ...content }: LocalNotification) {
  await scheduleNotificationAsync({ identifier, content, trigger: null })
}
