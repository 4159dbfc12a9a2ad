import { onTestDeviceEvent, testDevice } from '../device/testDevice'
import type { LocalNotification, NotificationRequest, NotificationResponse } from './notifications.types'

// The web app receives no notifications, but browser tests can simulate them with events.

export const setForegroundRule = (_isShown: (notification: NotificationRequest) => boolean) => {}

export const onBackgroundPush = (_task: string, _handle: (push: { error?: unknown }) => void) => {}

export const onNotification = (callback: (notification: NotificationRequest) => void) =>
  onTestDeviceEvent('push', callback)

export const onNotificationTap = (callback: (response: NotificationResponse) => void) =>
  onTestDeviceEvent('tap', callback)

export const getLaunchTap = () => testDevice().launchTap ?? null

export function forgetLaunchTap() {
  delete testDevice().launchTap
}

export async function postNotification({ identifier, ...content }: LocalNotification) {
  const detail: NotificationRequest = { identifier, content, trigger: null }
  window.dispatchEvent(new CustomEvent('device-push', { detail }))
}
