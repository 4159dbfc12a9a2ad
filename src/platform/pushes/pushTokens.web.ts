import { device } from '../device/device'
import type { PushTokens } from './pushTokens.types'

export const isEmulator = false

export async function prepareNotificationChannel(_lightColor: string) {}

/** Returns a made-up token, with which the service registers the browser like a phone. Browsers receive no pushes. */
export const getPushTokens = async (): Promise<PushTokens> => ({ expo: `browser-${device.id}` })
