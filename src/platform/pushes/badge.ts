import { setBadgeCountAsync } from 'expo-notifications'
import { Platform } from 'react-native'

/**
 * Removes the number on the app's icon on iOS. On Android `setBadgeCountAsync(0)` would also remove all notifications.
 */
export function clearBadge() {
  if (Platform.OS === 'ios') void setBadgeCountAsync(0).catch(() => {})
}
