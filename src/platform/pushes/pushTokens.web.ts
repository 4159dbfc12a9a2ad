import { device } from '../device/device'
import type { PushTokens } from './pushTokens.types'

export const isEmulator = false

export async function prepareNotificationChannel(_lightColor: string) {}

/** Browsers receive no pushes. The token only registers them with the service like other devices. */
export const getPushTokens = async (): Promise<PushTokens> => ({ expo: `browser-${device.id}` })
