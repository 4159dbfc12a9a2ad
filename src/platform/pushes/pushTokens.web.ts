import { device } from '../device/device'
import type { PushTokens } from './pushTokens.types'

export const isEmulator = false

export async function prepareNotificationChannel(_lightColor: string) {}

/** Nobody can push to a browser, but the service gets to know it like any other device. */
export const getPushTokens = async (): Promise<PushTokens> => ({ expo: `browser-${device.id}` })
