import { and, desc, eq, isNotNull } from 'drizzle-orm'
import type { z } from 'zod'
import { userDevice } from '@/contract/database/users'
import { type PayloadOf, qnvABTestToggles } from '@/contract/flagDefinitions'
import type { StartCountdownBody } from '@/contract/records/unlock'
import type { DatabaseOrTransaction } from '../database/connect'
import type { Flags } from '../otherServices/flags'
import { listVariants } from '../otherServices/flagVariants'
import { findBranch } from '../series/playlist'
import { changeProgress, findProgress, type SeriesRequest } from '../series/progress'

export type WaitTimer = PayloadOf<'testWaitTimerMetadata'>

const MINUTE_MS = 60_000
const DAY_MINUTES = 24 * 60
const DEFAULT_WAIT_MINUTES = 3 * 60

const timerSchema = qnvABTestToggles.testWaitTimerMetadata.definition()

/** Returns the rules for countdowns. `chosenVariant` replaces the flag service's variant. */
export function findWaitTimer(flags: Flags, chosenVariant?: string | null): WaitTimer {
  const variant = chosenVariant ?? flags.variantOf('testWaitTimerMetadata') ?? ''
  return timerSchema.safeParse(listVariants(flags, 'testWaitTimerMetadata').get(variant)).data ?? {}
}

/** `timezoneOffset` is `Date.getTimezoneOffset()` of the device: negative east of Greenwich. */
export function findCountdownEnd(now: Date, timer: WaitTimer, timezoneOffset: number) {
  const minutesUntil = (hour: number) => {
    const wait = (hour * 60 - now.getTime() / MINUTE_MS + timezoneOffset) % DAY_MINUTES
    return wait > 0 ? wait : wait + DAY_MINUTES
  }
  const waitInMinutes = {
    unlocking_at_7am: () => minutesUntil(7),
    unlocking_at_7am_and_7pm: () => Math.min(minutesUntil(7), minutesUntil(19)),
    none: () => timer.waitTimeInMinutes ?? DEFAULT_WAIT_MINUTES,
  }[timer.type ?? 'none']()
  return new Date(now.getTime() + Math.round(waitInMinutes * MINUTE_MS))
}

/** Returns a list with the time zone of the viewer's most recent device. It is empty if no device has sent one. */
async function findTimezoneOffset(db: DatabaseOrTransaction, userId: string) {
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

/** Returns the countdown after which the next episodes of a series are free. Starts one if the viewer has none. */
export const startCountdown = ({ db: database, timer, body, isDeveloper, ...request }: StartRequest) =>
  database.transaction(async (db) => {
    const { now, userId, language, series } = request
    const progress = await findProgress(db, userId, series.id)
    const branch = findBranch(series, userId, language, progress ?? body)
    const position = branch?.episodes.findIndex(({ id }) => id === body.episodeId) ?? -1
    const episodeBefore = branch?.episodes[Math.max(0, position - 1)]
    if (!branch || !episodeBefore || position < 0) return undefined

    // Developers can replace a countdown, and choose when it ends.
    const isSetByDeveloper = body.isDevOverride && isDeveloper
    // An expired countdown counts, too. It is only removed when the viewer unlocks an episode.
    if (progress?.countdownExpiresAt && !isSetByDeveloper) {
      return { isNew: false, expiresAt: progress.countdownExpiresAt }
    }
    // Use the later end, because a viewer could send a false time zone, in which the countdown ends sooner.
    const offsets = [body.userTimezoneOffset, ...(await findTimezoneOffset(db, userId))]
    const expiresAt = isSetByDeveloper
      ? body.clientExpectedEndTime
      : new Date(Math.max(...offsets.map((offset) => findCountdownEnd(now, timer, offset).getTime())))
    await changeProgress(
      { ...request, db, branch, episode: episodeBefore },
      { countdownExpiresAt: expiresAt },
    )
    return { isNew: true, expiresAt }
  })
