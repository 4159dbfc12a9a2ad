import { device } from '../device/device'
import type { PushTokens } from './pushTokens.types'

export const isEmulator = false

export async function prepareNotificationChannel(_lightColor: string) {}

/** Returns a made-up token, so that browsers are registered like phones, although they receive no pushes. */
export const getPushTokens = async (): Promise<PushTokens> => ({ expo: `browser-${device.id}` })
