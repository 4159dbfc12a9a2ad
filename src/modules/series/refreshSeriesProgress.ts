import { queryKeys } from '@/client/queryKeys'
import type { Answer } from '@/client/readAnswer'
import { api, queryClient } from '@/client/serviceClient'
import { isLocked, type SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { wait, waitOrReconnect } from '@/platform/wait'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { type RootState, store } from '@/state/store'
import { settleProgress } from './place'
import { hasFailed, listUnderWay, listUnsent, sendUnsentProgress } from './updateSeriesProgress'

interface ProgressAnswer {
  /** The state when the service was asked. */
  asked: RootState
  /** Not every service tells it. */
  seriesInProgress?: Record<string, SeriesProgress>
  seriesIdsThatWereMigrated?: number[]
}

const playlistOf = (userId: string, seriesId: number) => ({
  queryKey: queryKeys.series.playlistItems(userId, seriesId, 'v4').queryKey,
  exact: true,
})

const hasOpen = ({ playlistItems }: SeriesPlaylist, episodeId: number) =>
  playlistItems.some(({ data }) => data.id === episodeId && !isLocked(data))

/**
 * Brings together what the service tells of all progress and what the device holds, and sends what is missing there.
 * Resolves when that is done.
 */
export async function refreshSeriesProgress(answer: ProgressAnswer) {
  const { asked, seriesInProgress, seriesIdsThatWereMigrated = [] } = answer
  const { user, session, seriesProgress } = store.getState()
  if (session.progressRound !== asked.session.progressRound) return

  const progress = { ...seriesProgress }
  for (const seriesId of Object.keys(seriesInProgress ? { ...progress, ...seriesInProgress } : {})) {
    const held = seriesProgress[seriesId]
    const views = {
      held,
      asked: asked.seriesProgress[seriesId],
      told: seriesInProgress?.[seriesId],
      underWay: listUnderWay(held),
    }
    // Reports that have gone out since may be missing in the answer.
    if (session.isProgressTold && held !== views.asked) continue
    const settled = settleProgress(views)
    if (settled) progress[seriesId] = settled
    else delete progress[seriesId]
  }
  store.dispatch(replaceLocalSeriesProgress(progress))

  for (const [seriesId, { currentEpisodeId }] of Object.entries(progress)) {
    const playlist = playlistOf(user.userId, Number(seriesId))
    const kept = queryClient.getQueryData<Answer<200, SeriesPlaylist>>(playlist.queryKey)
    // It doesn't know what was unlocked elsewhere.
    if (kept && !hasOpen(kept.body, currentEpisodeId)) void queryClient.invalidateQueries(playlist)
  }
  // Removed rather than marked stale, so that the next opening waits for the new branch's episodes.
  for (const seriesId of seriesIdsThatWereMigrated)
    queryClient.removeQueries(playlistOf(user.userId, seriesId))

  await sendUnsentProgress()
}

/** All in ms. */
const TIME_LIMIT = 10_000
const FIRST_PAUSE = 250
const LONGEST_PAUSE = 30_000
const LONGEST_WAIT = 3000

/** False when the service is to be asked again. That it doesn't tell is an answer, too. */
async function ask() {
  const asked = store.getState()
  let seriesInProgress: ProgressAnswer['seriesInProgress']
  try {
    const query = { userId: asked.user.userId }
    const answer: Answer<number, typeof seriesInProgress> = await api.v1.series.progress.all.query({
      query,
      timeLimit: TIME_LIMIT,
    })
    if (hasFailed(answer)) return false
    if (answer.status === 200) seriesInProgress = answer.body
  } catch (failure) {
    // A service without that route may say so with a page.
    if (!(failure instanceof Error && failure.cause === 404)) return false
  }
  await refreshSeriesProgress({ asked, seriesInProgress })
  return true
}

/** Asks until the service has answered; gives a function that ends it. */
export function askForProgress() {
  let isOver = false
  async function askOn(pause: number) {
    if ((await ask()) || isOver) return
    await waitOrReconnect(pause)
    if (!isOver) void askOn(Math.min(2 * pause, LONGEST_PAUSE))
  }
  void askOn(FIRST_PAUSE)
  return () => {
    isOver = true
  }
}

/** For when the service may be back, and before the viewer changes: afterwards nobody could send it as theirs. */
export async function sendMissedProgress() {
  if (listUnsent().length > 0) await Promise.race([ask(), wait(LONGEST_WAIT)])
}
