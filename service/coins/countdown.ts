import type { z } from 'zod'
import { type PayloadOf, qnvABTestToggles } from '@/contract/flagDefinitions'
import type { StartCountdownBody } from '@/contract/records/unlock'
import type { Flags } from '../otherServices/flags'
import { listVariants } from '../otherServices/flagVariants'
import { findEpisode } from '../series/catalogue'
import { findBranch } from '../series/playlist'
import { changeProgress, findProgress, type SeriesRequest } from '../series/progress'
import { findTimezones, type TimezoneOffset } from './timezones'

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

/** Returns when a countdown ends for a viewer in the given time zone. */
export function findCountdownEnd(now: Date, timer: WaitTimer, getOffset: TimezoneOffset) {
  const minutesUntil = (hour: number) => {
    const wait = (hour * 60 - now.getTime() / MINUTE_MS + getOffset(now)) % DAY_MINUTES
    const minutes = wait > 0 ? wait : wait + DAY_MINUTES
    // Daylight saving time may start or end before then.
    return minutes + getOffset(new Date(now.getTime() + minutes * MINUTE_MS)) - getOffset(now)
  }
  const waitInMinutes = {
    unlocking_at_7am: () => minutesUntil(7),
    unlocking_at_7am_and_7pm: () => Math.min(minutesUntil(7), minutesUntil(19)),
    none: () => timer.waitTimeInMinutes ?? DEFAULT_WAIT_MINUTES,
  }[timer.type ?? 'none']()
  return new Date(now.getTime() + Math.round(waitInMinutes * MINUTE_MS))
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
    const episode = findEpisode(branch, body.episodeId)
    if (!branch || !episode) return undefined

    // Developers can replace a countdown, and choose when it ends.
    const isSetByDeveloper = body.isDevOverride && isDeveloper
    // An expired countdown counts, too. It is only removed when the viewer unlocks an episode.
    if (progress?.countdownExpiresAt && !isSetByDeveloper) {
      return { isNew: false, expiresAt: progress.countdownExpiresAt }
    }
    const timezones = await findTimezones(db, { userId, now, sentOffset: body.userTimezoneOffset })
    // If it isn't certain where the viewer is, the latest end counts. A false offset must not shorten the wait.
    const ends = timezones.map((getOffset) => findCountdownEnd(now, timer, getOffset).getTime())
    const expiresAt = isSetByDeveloper ? body.clientExpectedEndTime : new Date(Math.max(...ends))
    // If the viewer has no progress yet, because they followed a link to this episode, they resume here.
    await changeProgress({ ...request, db, branch, episode }, { countdownExpiresAt: expiresAt })
    return { isNew: true, expiresAt }
  })
