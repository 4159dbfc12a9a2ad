import { sql } from 'drizzle-orm'
import { seriesProgress } from '@/contract/database/progress'
import type { SeriesProgressBody } from '@/contract/records/progressBody'
import type { Call, Handlers } from '../contractServer'
import { findEpisode } from '../series/catalogue'
import { findBranch, findUnlocked, isLocked, reachableEpisodes, toPlaylistEpisode } from '../series/playlist'
import { findProgress } from '../series/progress'
import type { Service } from '../service'

type ProgressCall = Pick<
  Call<'v3.series.progress.update'>,
  'params' | 'body' | 'viewer' | 'language' | 'appVersion'
>

const reject = (reason: string) => ({ status: 422 as const, body: { reason } })

async function saveProgress({ params, body, viewer, language, appVersion }: ProgressCall, service: Service) {
  const { database, catalogue } = service
  const series = catalogue.byId.get(params.seriesId)
  if (!series) return { status: 404 as const, body: 'Series not found' as const }

  const [progress, unlocked] = await Promise.all([
    findProgress(database, viewer.id, series.id),
    findUnlocked(database, viewer.id),
  ])
  const branch = progress
    ? findBranch(series, viewer.id, language, progress)
    : series.branches.find(({ id }) => id === body.branchId)
  const episode = findEpisode(branch, body.currentEpisodeId)
  if (!branch || !episode) return reject("The episode doesn't belong to the viewer's branch of this series.")
  if (isLocked(episode, unlocked)) return reject('The episode is still locked.')

  const update = {
    ...toPosition(body),
    branchId: branch.id,
    branchName: branch.name,
    currentEpisodeId: episode.id,
    seriesSlug: series.slug,
    appVersion,
    updatedAt: service.now(),
  }
  const maxEpisodeNumberReached = episode.number
  await database
    .insert(seriesProgress)
    .values({ ...update, userId: viewer.id, seriesId: series.id, maxEpisodeNumberReached })
    .onConflictDoUpdate({
      target: [seriesProgress.userId, seriesProgress.seriesId],
      set: {
        ...update,
        maxEpisodeNumberReached: sql`greatest(${seriesProgress.maxEpisodeNumberReached}, ${maxEpisodeNumberReached})`,
      },
    })
  return { status: 200 as const, body: 'OK' as const }
}

const toPosition = ({ currentPosition, currentDuration, isCompleted = false }: SeriesProgressBody) => ({
  currentPosition: Math.round(currentPosition),
  // The app sends 0 until the player has loaded the clip. `undefined` keeps the stored duration.
  currentDuration: currentDuration ? Math.round(currentDuration) : undefined,
  isCompleted,
})

export const playback = {
  'v4.series.seriesPlaylist': async ({ params, query, viewer, language }, { database, catalogue }) => {
    const series = catalogue.byId.get(params.seriesId)
    if (!series) return { status: 404, body: 'Series not found' }
    const [progress, unlocked] = await Promise.all([
      findProgress(database, viewer.id, series.id),
      findUnlocked(database, viewer.id),
    ])
    const initialBranch = series.branches.find(({ id }) => String(id) === query.overrideInitialBranchId)
    const branch = (!progress && initialBranch) || findBranch(series, viewer.id, language, progress)
    const episodes = branch?.episodes ?? []
    return {
      status: 200,
      body: {
        playlistItems: (branch ? reachableEpisodes(branch, unlocked) : []).map((episode) => ({
          type: 'episode',
          data: toPlaylistEpisode(episode, { unlocked, language, series }),
        })),
        branchData: { id: branch?.id ?? 0, name: branch?.name ?? '' },
        totalEpisodesPublished: episodes.length,
        episodesMetadata: query.includeEpisodeDurations
          ? episodes.map(({ id, number, durationInMs }) => ({
              episodeId: id,
              episodeNumber: number,
              durationInMs,
            }))
          : undefined,
        isHorizontalReady: episodes.some(({ horizontalStreamUrl }) => horizontalStreamUrl),
      },
    }
  },
  'v3.series.progress.update': saveProgress,
  'v3.series.progress.position.update': saveProgress,
} satisfies Handlers
