import {
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  clearLastNotificationResponse,
  getLastNotificationResponse,
  registerTaskAsync,
  scheduleNotificationAsync,
  setNotificationHandler,
} from 'expo-notifications'
import { defineTask } from 'expo-task-manager'
import { Platform } from 'react-native'
import type { LocalNotification, NotificationRequest, NotificationResponse } from './notifications.types'
import { pushDelegate } from './pushDelegate'

/** Decides which notifications are shown while the app is in the foreground. */
export const setForegroundRule = (isShown: (notification: NotificationRequest) => boolean) =>
  setNotificationHandler({
    async handleNotification({ request }) {
      const isDrawn = isShown(request as NotificationRequest)
      return {
        shouldShowBanner: isDrawn,
        shouldShowList: isDrawn,
        shouldPlaySound: true,
        shouldSetBadge: true,
      }
    },
  })

/**
 * Handles pushes that arrive in the background. Call this from the bundle's entry file, because Android may start the
 * app for a push without rendering any screen.
 */
export function onBackgroundPush(task: string, handle: (push: { data?: unknown; error?: unknown }) => void) {
  if (Platform.OS === 'ios') {
    // Not a background task, because iOS may wake a closed app without running its JavaScript. The task would then
    // never finish.
    pushDelegate?.addListener('onBackgroundMessage', (data) => handle({ data }))
    return
  }
  defineTask(task, async (push) => handle(push))
  registerTaskAsync(task).catch(() => {
    // Ignored, because some devices don't support background tasks.
  })
}

/** Calls back for notifications that arrive in the foreground. Returns a function that unsubscribes. */
export function onNotification(callback: (notification: NotificationRequest) => void) {
  const subscription = addNotificationReceivedListener(({ request }) =>
    callback(request as NotificationRequest),
  )
  return () => subscription.remove()
}

/** Calls back when the viewer taps a notification. Returns a function that unsubscribes. */
export function onNotificationTap(callback: (response: NotificationResponse) => void) {
  const subscription = addNotificationResponseReceivedListener((response) =>
    callback(response as NotificationResponse),
  )
  return () => subscription.remove()
}

/** Returns the tap on a notification that launched the app, until `forgetLaunchTap` is called. */
export const getLaunchTap = () => getLastNotificationResponse() as NotificationResponse | null

export const forgetLaunchTap = () => clearLastNotificationResponse()

/** Shows a local notification. Listeners of `onNotification` receive it, too. */
export async function postNotification({ identifier, ...content }: LocalNotification) {
  await scheduleNotificationAsync({
    identifier,
    content: { ...content, data: content.data ?? {} },
    // A trigger without a time shows the notification immediately. Android needs the channel.
    trigger: { channelId: 'default' },
  })
}
