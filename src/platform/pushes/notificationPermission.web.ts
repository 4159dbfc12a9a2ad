import type { NotificationPermission } from './notificationPermission.types'

export async function readNotificationPermission(): Promise<NotificationPermission> {
  const permission = typeof Notification === 'undefined' ? 'denied' : Notification.permission
  const isOpen = permission === 'default'
  return {
    status: isOpen ? 'undetermined' : permission,
    expires: 'never',
    granted: permission === 'granted',
    // A page that asks without a tap is turned down, by some browsers for good.
    canAskAgain: isOpen && (navigator.userActivation?.isActive ?? false),
  }
}

export async function askForNotifications() {
  await Notification.requestPermission()
  return readNotificationPermission()
}

/** Who has answered the browser's question can change their mind in its own settings alone. */
export const hasNotificationSettings = () =>
  typeof Notification !== 'undefined' && Notification.permission === 'default'

/** A page can't open the browser's settings, but the browser asks. */
export async function openNotificationSettings() {
  if (typeof Notification !== 'undefined') await Notification.requestPermission()
}
