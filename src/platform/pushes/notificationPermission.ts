import { getPermissionsAsync, requestPermissionsAsync } from 'expo-notifications'
import { Linking } from 'react-native'
import type { NotificationPermission } from './notificationPermission.types'

export const readNotificationPermission = (): Promise<NotificationPermission> => getPermissionsAsync()

export const askForNotifications = (): Promise<NotificationPermission> => requestPermissionsAsync()

/** True if the permission dialog covers the app until the viewer has answered. */
export const isPermissionDialogModal: boolean = true

export const hasNotificationSettings = () => true

/** Opens the app's page in the system settings. */
export const openNotificationSettings = () => Linking.openSettings()
