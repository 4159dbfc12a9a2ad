export const areNotificationsAllowed = async () =>
  typeof Notification !== 'undefined' && Notification.permission === 'granted'

/** A page can't open the browser's settings, but the browser asks. */
export async function openNotificationSettings() {
  if (typeof Notification !== 'undefined') await Notification.requestPermission()
}
