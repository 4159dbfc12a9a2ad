import { and, eq, isNull } from 'drizzle-orm'
import { userDevice } from '@/contract/database/users'
import type { Service } from '../service'

type DeviceFields = Omit<typeof userDevice.$inferInsert, 'id' | 'userId' | 'updatedAt'>

const CLOCK_TOLERANCE_MS = 5 * 60 * 1000

/** Saves the given fields of a viewer's device, and marks the viewer as signed in on it. */
export async function saveDevice({ database, now }: Service, userId: string, fields: DeviceFields) {
  const values = { signedOutAt: null, ...fields, updatedAt: now() }
  await database
    .insert(userDevice)
    .values({ ...values, userId })
    .onConflictDoUpdate({ target: [userDevice.userId, userDevice.deviceId], set: values })
}

export const isSignedInOn = (deviceId: string) =>
  and(eq(userDevice.deviceId, deviceId), isNull(userDevice.signedOutAt))

/** False if the device clock is wrong. Viewers could set it forward to end a countdown early. */
export const isDeviceTimeValid = (deviceUnixTime: number, now: Date) =>
  Math.abs(deviceUnixTime - now.getTime()) <= CLOCK_TOLERANCE_MS
