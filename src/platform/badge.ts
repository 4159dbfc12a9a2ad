import { setBadgeCountAsync } from 'expo-notifications'

/** The number on the app's icon. */
export const clearBadge = () => {
  setBadgeCountAsync(0).catch(() => {
    // Some launchers have no badges.
  })
}
