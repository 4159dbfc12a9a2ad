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

/** Says which of the notifications that come while the app is in front are drawn. */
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
 * Android may start the app for it without a screen: only what the bundle's entry has set up is there then. An iPhone
 * runs no script without one, and would wait for a task.
 */
export function onBackgroundPush(task: string, handle: (push: { data?: unknown; error?: unknown }) => void) {
  if (Platform.OS === 'ios') {
    pushDelegate?.addListener('onBackgroundMessage', (data) => handle({ data }))
    return
  }
  defineTask(task, async (push) => handle(push))
  registerTaskAsync(task).catch(() => {
    // The system has none on this device.
  })
}

/** Called for those that come while the app is in front. Gives a function that ends it. */
export function onNotification(callback: (notification: NotificationRequest) => void) {
  const subscription = addNotificationReceivedListener(({ request }) =>
    callback(request as NotificationRequest),
  )
  return () => subscription.remove()
}

/** Gives a function that ends it. */
export function onNotificationTap(callback: (response: NotificationResponse) => void) {
  const subscription = addNotificationResponseReceivedListener((response) =>
    callback(response as NotificationResponse),
  )
  return () => subscription.remove()
}

/** The tap that opened the app, which is told to whoever asks, again and again, until it is forgotten. */
export const getLaunchTap = () => getLastNotificationResponse() as NotificationResponse | null

export const forgetLaunchTap = () => clearLastNotificationResponse()

/** It comes in like any other. */
export async function postNotification({ identifier, ...content }: LocalNotification) {
  await scheduleNotificationAsync({
    identifier,
    content: { ...content, data: content.data ?? {} },
    // At once, and on Android in the channel that the viewer knows from the settings.
    trigger: { channelId: 'default' },
  })
}
