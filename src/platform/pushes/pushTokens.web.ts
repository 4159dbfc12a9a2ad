import { device } from '../device/device'
import type { PushTokens } from './pushTokens.types'

export const isEmulator = false

export async function prepareNotificationChannel(_lightColor: string) {}

/** Browsers receive no pushes. This made-up token lets the service register the browser like a phone. */
export const getPushTokens = async (): Promise<PushTokens> => ({ expo: `browser-${device.id}` })
