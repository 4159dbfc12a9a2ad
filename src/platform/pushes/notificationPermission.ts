import { getPermissionsAsync, requestPermissionsAsync } from 'expo-notifications'
import { Linking } from 'react-native'
import type { NotificationPermission } from './notificationPermission.types'

export const readNotificationPermission = (): Promise<NotificationPermission> => getPermissionsAsync()

/** Shows the system's dialog. */
export const askForNotifications = (): Promise<NotificationPermission> => requestPermissionsAsync()

/** Whether there is anything to open. */
export const hasNotificationSettings = () => true

/** The app's page in the system settings, where the viewer allows them or takes that back. */
export const openNotificationSettings = () => Linking.openSettings()
