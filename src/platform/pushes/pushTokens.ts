import { isDevice } from 'expo-device'
import {
  AndroidImportance,
  getDevicePushTokenAsync,
  getExpoPushTokenAsync,
  setNotificationChannelAsync,
} from 'expo-notifications'
import { Platform } from 'react-native'
import { buildSettings } from '../device/manifest'
import type { PushTokens } from './pushTokens.types'

const { projectId } = buildSettings.eas

/** No pushes come here. */
export const isEmulator = !isDevice

/** Android draws notifications as their channel says. */
export async function prepareNotificationChannel(lightColor: string) {
  if (Platform.OS !== 'android') return
  await setNotificationChannelAsync('default', {
    name: 'default',
    importance: AndroidImportance.MAX,
    vibrationPattern: [0, 250, 250, 250],
    lightColor,
  })
}

/** What Android tells where Google's services are missing, or away for now. */
const isWithoutPushService = (error: unknown) =>
  /MISSING_INSTANCEID_SERVICE|SERVICE_NOT_AVAILABLE/.test(String(error))

/**
 * Rejects when one of them can't be had. A build that the push relay doesn't know has none, nor has a phone without a
 * push service.
 */
export async function getPushTokens(): Promise<PushTokens> {
  if (!projectId) return {}
  const devicePushToken = await getDevicePushTokenAsync().catch((error) => {
    if (!isWithoutPushService(error)) throw error
  })
  if (!devicePushToken) return {}
  const { data: expo } = await getExpoPushTokenAsync({ projectId, devicePushToken })
  return { expo, [Platform.OS === 'ios' ? 'apns' : 'fcm']: devicePushToken.data }
}
