import { and, desc, eq, isNotNull } from 'drizzle-orm'
import type { z } from 'zod'
import { userDevice } from '@/contract/database/users'
import { type PayloadOf, qnvABTestToggles } from '@/contract/flagDefinitions'
import type { StartCountdownBody } from '@/contract/records/unlock'
import type { Connection } from '../database/connection'
import type { Flags } from '../flags'
import { listVariants } from '../flagVariants'
import { branchOf, findProgress } from '../viewing'
import { changeProgress, type SeriesRequest } from './changeProgress'

export type WaitTimer = PayloadOf<'testWaitTimerMetadata'>

const minuteInMs = 60_000
const dayInMinutes = 24 * 60
const defaultWaitInMinutes = 3 * 60

const timerSchema = qnvABTestToggles.testWaitTimerMetadata.definition()

/** The rules of the variant that everybody gets, or of the one that a tester has chosen. */
export function findWaitTimer(flags: Flags, chosenVariant?: string | null): WaitTimer {
  const variant = chosenVariant ?? flags.variantOf('testWaitTimerMetadata') ?? ''
  return timerSchema.safeParse(listVariants(flags, 'testWaitTimerMetadata').get(variant)).data ?? {}
}

/** The offset is the device's own: minutes from local time to UTC, so less than 0 in the east. */
export function findCountdownEnd(now: Date, timer: WaitTimer, timezoneOffset: number) {
  const waitUntil = (hour: number) => {
    const wait = (hour * 60 - now.getTime() / minuteInMs + timezoneOffset) % dayInMinutes
    return wait > 0 ? wait : wait + dayInMinutes
  }
  const waitInMinutes = {
    unlocking_at_7am: () => waitUntil(7),
    unlocking_at_7am_and_7pm: () => Math.min(waitUntil(7), waitUntil(19)),
    none: () => timer.waitTimeInMinutes ?? defaultWaitInMinutes,
  }[timer.type ?? 'none']()
  return new Date(now.getTime() + Math.round(waitInMinutes * minuteInMs))
}

/** Of the viewer's latest device that has told its zone, if any has. */
async function findZoneOffset(db: Connection, userId: string) {
  const rows = await db
    .select({ offset: userDevice.timezoneOffset })
    .from(userDevice)
    .where(and(eq(userDevice.userId, userId), isNotNull(userDevice.timezoneOffset)))
    .orderBy(desc(userDevice.updatedAt))
    .limit(1)
  return rows.flatMap(({ offset }) => offset ?? [])
}

type StartRequest = SeriesRequest & {
  timer: WaitTimer
  body: z.output<typeof StartCountdownBody>
  isDeveloper: boolean
}

/**
 * Starts the wait for a series' next episodes, or tells of the one that runs or has run out unused. Only a
 * developer sets its end, and in place of a running one.
 */
export const startCountdown = ({ db: database, timer, body, isDeveloper, ...request }: StartRequest) =>
  database.transaction(async (db) => {
    const { now, userId, language, series } = request
    const progress = await findProgress(db, userId, series.id)
    const branch = branchOf(series, userId, language, progress ?? body)
    const position = branch?.episodes.findIndex(({ id }) => id === body.episodeId) ?? -1
    const episodeBefore = branch?.episodes[Math.max(0, position - 1)]
    if (!branch || !episodeBefore || position < 0) return undefined

    const isSetByDeveloper = body.isDevOverride && isDeveloper
    if (progress?.countdownExpiresAt && !isSetByDeveloper) {
      return { isNew: false, expiresAt: progress.countdownExpiresAt }
    }
    // Whoever names another zone than their device has told must not find its morning nearer.
    const offsets = [body.userTimezoneOffset, ...(await findZoneOffset(db, userId))]
    const expiresAt = isSetByDeveloper
      ? body.clientExpectedEndTime
      : new Date(Math.max(...offsets.map((offset) => findCountdownEnd(now, timer, offset).getTime())))
    await changeProgress(
      { ...request, db, branch, episode: episodeBefore },
      { countdownExpiresAt: expiresAt },
    )
    return { isNew: true, expiresAt }
  })
