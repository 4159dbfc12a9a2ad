import type { z } from 'zod'
import type { StartCountdownBody, UnlockEpisodeBody } from '@/contract/records/unlock'
import type { TestDatabase } from '../database/openForTests'
import { startCountdown, type WaitTimer } from './countdown'
import { unlockEpisode } from './unlock'

interface RequestOptions<Body> {
  now: Date
  timer: WaitTimer
  /** Fields that differ from those that the app usually sends. */
  body?: Partial<Body>
}

/** Creates a viewer who watches the first branch of a series. */
export function createTestViewer({ db, findSeries }: TestDatabase, userId: string, slug: string) {
  const series = findSeries(slug)
  const [branch] = series.branches
  const viewing = { db, userId, language: 'en' as const, series }
  const findEpisode = (number: number) => {
    const episode = branch?.episodes.find((other) => other.number === number)
    if (!branch || !episode) throw new Error(`${slug} has no episode ${number}`)
    const { id: episodeId, cost } = episode
    return { episodeId, cost, episodeNumber: number, branchId: branch.id, branchName: branch.name }
  }
  return {
    series,
    findEpisode,
    unlock(number: number, { body, ...options }: RequestOptions<UnlockEpisodeBody>) {
      const { episodeId, ...episode } = findEpisode(number)
      const choices = { autoUnlocked: false, autoUnlockNextEpisode: true }
      const deviceUnixTime = options.now.getTime()
      return unlockEpisode({
        ...viewing,
        ...options,
        episodeId,
        body: { ...episode, ...choices, deviceUnixTime, ...body },
      })
    },
    startCountdown(
      number: number,
      { body, ...options }: RequestOptions<z.output<typeof StartCountdownBody>> & { isDeveloper?: boolean },
    ) {
      return startCountdown({
        isDeveloper: false,
        ...viewing,
        ...options,
        body: {
          ...findEpisode(number),
          clientExpectedEndTime: options.now,
          seriesSlug: slug,
          overrideTestWaitTimerMetadataVariant: null,
          userTimezoneOffset: 0,
          isDevOverride: false,
          ...body,
        },
      })
    },
  }
}
