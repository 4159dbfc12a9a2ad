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

/** Emulators receive no pushes. */
export const isEmulator = !isDevice

/** Defines how notifications look and sound on Android. */
export async function prepareNotificationChannel(lightColor: string) {
  if (Platform.OS !== 'android') return
  await setNotificationChannelAsync('default', {
    name: 'default',
    importance: AndroidImportance.MAX,
    vibrationPattern: [0, 250, 250, 250],
    lightColor,
  })
}

/** Recognises the errors that Android throws if Google's services are not installed or temporarily unavailable. */
const isWithoutPushService = (error: unknown) =>
  /MISSING_INSTANCEID_SERVICE|SERVICE_NOT_AVAILABLE/.test(String(error))

/**
 * Returns no tokens if the build has no Expo project ID or the phone has no push service. Rejects after other errors.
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
