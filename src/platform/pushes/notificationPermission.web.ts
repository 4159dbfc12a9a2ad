import type { NotificationPermission } from './notificationPermission.types'

export async function readNotificationPermission(): Promise<NotificationPermission> {
  const permission = typeof Notification === 'undefined' ? 'denied' : Notification.permission
  const isUndecided = permission === 'default'
  return {
    status: isUndecided ? 'undetermined' : permission,
    expires: 'never',
    granted: permission === 'granted',
    // Browsers reject a request that doesn't follow a tap. Some then also reject all later requests.
    canAskAgain: isUndecided && (navigator.userActivation?.isActive ?? false),
  }
}

export async function askForNotifications() {
  await Notification.requestPermission()
  return readNotificationPermission()
}

/** Browsers show their dialog beside the page. It stays open until the viewer answers, and many never do. */
export const isPermissionDialogModal = false

/** True until the viewer allows or blocks notifications. After that, the permission dialog can't be opened again. */
export const hasNotificationSettings = () =>
  typeof Notification !== 'undefined' && Notification.permission === 'default'

/** Web pages can't open the browser's settings, so this opens the browser's permission dialog. */
export async function openNotificationSettings() {
  if (typeof Notification !== 'undefined') await Notification.requestPermission()
}
