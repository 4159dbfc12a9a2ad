import { setBadgeCountAsync } from 'expo-notifications'
import { Platform } from 'react-native'

/**
 * Removes the number on the app's icon. Not on Android, where `setBadgeCountAsync(0)` also removes all notifications.
 */
export function clearBadge() {
  if (Platform.OS === 'ios') void setBadgeCountAsync(0).catch(() => {})
}
