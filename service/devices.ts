import { and, eq, isNull } from 'drizzle-orm'
import { userDevice } from '@/contract/database/users'
import type { Service } from './service'

type DeviceFields = Omit<typeof userDevice.$inferInsert, 'id' | 'userId' | 'updatedAt'>

/** Changes only the fields that are given; whoever saves a device is signed in on it. */
export async function saveDevice({ database, now }: Service, userId: string, fields: DeviceFields) {
  const values = { signedOutAt: null, ...fields, updatedAt: now() }
  await database
    .insert(userDevice)
    .values({ ...values, userId })
    .onConflictDoUpdate({ target: [userDevice.userId, userDevice.deviceId], set: values })
}

export const isSignedInOn = (deviceId: string) =>
  and(eq(userDevice.deviceId, deviceId), isNull(userDevice.signedOutAt))
