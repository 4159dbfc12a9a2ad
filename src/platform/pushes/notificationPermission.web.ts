import type { NotificationPermission } from './notificationPermission.types'

export async function readNotificationPermission(): Promise<NotificationPermission> {
  const permission = typeof Notification === 'undefined' ? 'denied' : Notification.permission
  const isUndecided = permission === 'default'
  return {
    status: isUndecided ? 'undetermined' : permission,
    expires: 'never',
    granted: permission === 'granted',
    // Browsers reject a request without a preceding tap, some of them permanently.
    canAskAgain: isUndecided && (navigator.userActivation?.isActive ?? false),
  }
}

export async function askForNotifications() {
  await Notification.requestPermission()
  return readNotificationPermission()
}

/** Returns false once the viewer has decided: then only the browser's own settings can change the permission. */
export const hasNotificationSettings = () =>
  typeof Notification !== 'undefined' && Notification.permission === 'default'

/** Opens the browser's permission dialog instead, because web pages can't open the browser's settings. */
export async function openNotificationSettings() {
  if (typeof Notification !== 'undefined') await Notification.requestPermission()
}
