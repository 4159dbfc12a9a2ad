import { episodeUnlock } from '@/contract/database/wallet'
import type { UnlockEpisodeBody, UnlockEpisodeResponse } from '@/contract/records/unlock'
import { findEpisode } from '../catalogue'
import { isDeviceTimeValid } from '../deviceTime'
import {
  branchOf,
  findProgress,
  findUnlocked,
  isLocked,
  type ProgressRow,
  reachableEpisodes,
  toPlaylistEpisode,
} from '../viewing'
import { changeProgress, type SeriesRequest } from './changeProgress'
import type { WaitTimer } from './countdown'
import { spend } from './wallet'

type UnlockRequest = SeriesRequest & { episodeId: number; body: UnlockEpisodeBody; timer: WaitTimer }

const answer = <Status extends keyof UnlockEpisodeResponse>(
  status: Status,
  body: UnlockEpisodeResponse[Status],
) => ({ status, body })

const defaultFreeEpisodes = 5

/** Why a countdown doesn't free the episode, if it doesn't. */
function judgeCountdown(progress: ProgressRow | undefined, { deviceUnixTime }: UnlockEpisodeBody, now: Date) {
  if (!isDeviceTimeValid(deviceUnixTime, now)) return answer(403, { invalidDeviceTime: true })
  const expiresAt = progress?.countdownExpiresAt?.getTime()
  if (!expiresAt) return answer(403, { reason: 'No countdown was started for this series.' })
  // The viewer watched the device's clock run out: it may be a little ahead.
  if (Math.max(now.getTime(), deviceUnixTime) < expiresAt) {
    return answer(403, { reason: 'The countdown is still running.' })
  }
}

/**
 * Opens a viewer's next locked episode for coins, or the next few after a countdown. The app repeats the call when
 * an answer is lost: an episode that is open already costs nothing and is answered like the first time.
 */
export const unlockEpisode = ({ db: database, episodeId, body, timer, ...request }: UnlockRequest) =>
  database.transaction(async (db) => {
    const { now, userId, language, appVersion, series } = request
    const progress = await findProgress(db, userId, series.id)
    const unlocked = await findUnlocked(db, userId)
    const branch = branchOf(series, userId, language, progress ?? body)
    const episode = findEpisode(branch, episodeId)
    if (!branch || !episode) {
      return answer(402, { reason: "The episode doesn't belong to the viewer's branch of this series." })
    }

    if (isLocked(episode, unlocked)) {
      if (!reachableEpisodes(branch, unlocked).includes(episode)) {
        return answer(402, { reason: 'An earlier episode is still locked.' })
      }
      if (body.autoUnlocked && progress?.isAutoUnlock === false) {
        return answer(403, {
          isAutoUnlockOff: true,
          reason: "The viewer doesn't want this series to unlock by itself.",
        })
      }
      const isFree = body.isCountdownUnlocked ?? false
      if (isFree) {
        const refusal = judgeCountdown(progress, body, now)
        if (refusal) return refusal
      } else {
        if (body.cost !== episode.cost) return answer(412, { updatedCost: episode.cost })
        const isPaid = await spend({ db, now, userId }, episode.cost)
        if (!isPaid) return answer(403, { reason: 'The balance is too small.' })
      }

      const count = isFree
        ? Math.max(1, timer.numberOfEpisodesToUnlockAfterWaitTime ?? defaultFreeEpisodes)
        : 1
      const opened = branch.episodes
        .filter((next) => next.number >= episode.number && isLocked(next, unlocked))
        .slice(0, count)
      await db.insert(episodeUnlock).values(
        opened.map(({ id, cost }) => ({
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
      for (const { id } of opened) unlocked.add(id)
      const choice = { isAutoUnlock: body.autoUnlockNextEpisode, countdownExpiresAt: null }
      await changeProgress({ ...request, db, branch, episode }, choice)
    }

    const view = { unlocked, language, series }
    const { protectedStreamUrl, horizontalStreamUrl, liquidStreamUrl } = toPlaylistEpisode(episode, view)
    return answer(200, {
      branchData: { id: branch.id, name: branch.name },
      protectedStreamUrl,
      horizontalStreamUrl,
      liquidStreamUrl,
      nextEpisodes: reachableEpisodes(branch, unlocked, episode.number).map((next) =>
        toPlaylistEpisode(next, view),
      ),
    })
  })
