import { episodeUnlock } from '@/contract/database/wallet'
import type { UnlockEpisodeBody, UnlockEpisodeResponse } from '@/contract/records/unlock'
import { findEpisode } from '../series/catalogue'
import { findBranch, findUnlocked, isLocked, reachableEpisodes, toPlaylistEpisode } from '../series/playlist'
import { changeProgress, findProgress, type ProgressRow, type SeriesRequest } from '../series/progress'
import { isDeviceTimeValid } from '../viewers/devices'
import type { WaitTimer } from './countdown'
import { spend } from './wallet'

type UnlockRequest = SeriesRequest & { episodeId: number; body: UnlockEpisodeBody; timer: WaitTimer }

const respond = <Status extends keyof UnlockEpisodeResponse>(
  status: Status,
  body: UnlockEpisodeResponse[Status],
) => ({ status, body })

const DEFAULT_FREE_EPISODES = 5

/** True from the end of a countdown until the next unlock. That unlock is free, whatever the app has requested. */
function hasExpiredCountdown(
  progress: ProgressRow | undefined,
  { isCountdownUnlocked, deviceUnixTime }: UnlockEpisodeBody,
  now: Date,
) {
  const end = progress?.countdownExpiresAt?.getTime()
  // The app ends the countdown by the device clock, which may be slightly ahead.
  const time = isCountdownUnlocked ? Math.max(now.getTime(), deviceUnixTime) : now.getTime()
  return end !== undefined && end <= time
}

/**
 * Unlocks a viewer's next locked episode for coins, or several after a countdown. The app repeats the request if it
 * gets no response, so a request for an unlocked episode costs nothing and gets the same response.
 */
export const unlockEpisode = ({ db: database, episodeId, body, timer, ...request }: UnlockRequest) =>
  database.transaction(async (db) => {
    const { now, userId, language, appVersion, series } = request
    const progress = await findProgress(db, userId, series.id)
    const unlocked = await findUnlocked(db, userId)
    const branch = findBranch(series, userId, language, progress ?? body)
    const episode = findEpisode(branch, episodeId)
    if (!branch || !episode) {
      return respond(402, { reason: "The episode doesn't belong to the viewer's branch of this series." })
    }

    if (isLocked(episode, unlocked)) {
      if (!reachableEpisodes(branch, unlocked).includes(episode)) {
        return respond(402, { reason: 'An earlier episode is still locked.' })
      }
      if (body.autoUnlocked && progress?.isAutoUnlock === false) {
        return respond(403, {
          isAutoUnlockOff: true,
          reason: 'The viewer has turned off automatic unlocking for this series.',
        })
      }
      if (body.isCountdownUnlocked && !isDeviceTimeValid(body.deviceUnixTime, now)) {
        return respond(403, { invalidDeviceTime: true })
      }
      const isFree = hasExpiredCountdown(progress, body, now)
      if (!isFree) {
        if (body.isCountdownUnlocked) return respond(403, { reason: 'The viewer has no expired countdown.' })
        if (body.cost !== episode.cost) return respond(412, { updatedCost: episode.cost })
        const isPaid = await spend({ db, now, userId }, episode.cost)
        if (!isPaid) return respond(403, { reason: 'The balance is too small.' })
      }

      const count = isFree
        ? Math.max(1, timer.numberOfEpisodesToUnlockAfterWaitTime ?? DEFAULT_FREE_EPISODES)
        : 1
      const newlyUnlocked = branch.episodes
        .filter((next) => next.number >= episode.number && isLocked(next, unlocked))
        .slice(0, count)
      await db.insert(episodeUnlock).values(
        newlyUnlocked.map(({ id, cost }) => ({
          userId,
          episodeId: id,
          branchId: branch.id,
          branchName: branch.name,
          cost: isFree ? 0 : cost,
          autoUnlocked: body.autoUnlocked,
          appVersion,
          timestamp: now,
          unlockType: isFree ? ('countdown-elapsed' as const) : ('coins' as const),
        })),
      )
      for (const { id } of newlyUnlocked) unlocked.add(id)
      const choice = { isAutoUnlock: body.autoUnlockNextEpisode, countdownExpiresAt: null }
      await changeProgress({ ...request, db, branch, episode }, choice)
    }

    const view = { unlocked, language, series }
    const { protectedStreamUrl, horizontalStreamUrl, liquidStreamUrl } = toPlaylistEpisode(episode, view)
    return respond(200, {
      branchData: { id: branch.id, name: branch.name },
      protectedStreamUrl,
      horizontalStreamUrl,
      liquidStreamUrl,
      nextEpisodes: reachableEpisodes(branch, unlocked, episode.number).map((next) =>
        toPlaylistEpisode(next, view),
      ),
    })
  })
