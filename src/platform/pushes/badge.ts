import { setBadgeCountAsync } from 'expo-notifications'
import { Platform } from 'react-native'

/** The number on the app's icon. Android counts the notifications there, and the package would take them all away. */
export function clearBadge() {
  if (Platform.OS === 'ios') void setBadgeCountAsync(0).catch(() => {})
}
