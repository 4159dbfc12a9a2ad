import { and, eq, isNull } from 'drizzle-orm'
import { userDevice } from '@/contract/database/users'
import type { DatabaseOrTransaction } from '../database/connect'

/** Returns `Date.getTimezoneOffset()` as on a device in a time zone: in minutes, and negative east of Greenwich. */
export type TimezoneOffset = (time: Date) => number

/** Returns undefined if there is no time zone with this name. */
function findByName(timeZone: string): TimezoneOffset | undefined {
  try {
    // The Swedish format is one that `Date.parse` accepts: "2026-12-01 07:00:00".
    const format = new Intl.DateTimeFormat('sv', { timeZone, dateStyle: 'short', timeStyle: 'medium' })
    return (time) => Math.round((time.getTime() - Date.parse(`${format.format(time)}Z`)) / 60_000)
  } catch {
    return undefined
  }
}

/**
 * Returns the time zone with the offset that the app has sent, if one of the viewer's signed-in devices has reported
 * it. Otherwise the offset may be false, so the result also contains the time zones of all these devices.
 */
export async function findTimezones(
  db: DatabaseOrTransaction,
  { userId, now, sentOffset }: { userId: string; now: Date; sentOffset: number },
): Promise<TimezoneOffset[]> {
  const devices = await db
    .select({ name: userDevice.timezone, offset: userDevice.timezoneOffset })
    .from(userDevice)
    .where(and(eq(userDevice.userId, userId), isNull(userDevice.signedOutAt)))
  const reported = [
    // Names come first, because an offset alone doesn't show when daylight saving time starts or ends.
    ...devices.flatMap(({ name }) => (name && findByName(name)) || []),
    ...devices.flatMap(({ offset }) => (offset === null ? [] : () => offset)),
  ]
  const current = reported.find((getOffset) => getOffset(now) === sentOffset)
  return current ? [current] : [() => sentOffset, ...reported]
}
