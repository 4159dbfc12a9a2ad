/*
 * Answers requests for the playlist of a series and stores how far a viewer has watched. Both
 * paths first look the series up in the catalogue and stop with a 404 if it is missing. The
 * viewer's progress and unlocked episodes then decide which branch and which of its episodes the
 * playlist shows. The two progress routes share one handler, which leaves the checks and the write
 * to `saveProgress`.
 */
import type { Call, Handlers } from '../contractServer'
import { findBranch, findUnlocked, reachableEpisodes, toPlaylistEpisode } from '../series/playlist'
import { findProgress } from '../series/progress'
import { saveProgress } from '../series/saveProgress'
import type { Service } from '../service'

/**
 * Only the fields that `updateProgress` needs, so that one function fits the handler types of both
 * progress routes.
 */
type ProgressCall = Pick<
  Call<'v3.series.progress.update'>,
  'params' | 'body' | 'viewer' | 'language' | 'appVersion'
>

async function updateProgress(
  { params, body, viewer, language, appVersion }: ProgressCall,
  { database: db, catalogue, now }: Service,
) {
  const series = catalogue.byId.get(params.seriesId)
  if (!series) return { status: 404 as const, body: 'Series not found' as const }
  const reason = await saveProgress({ db, now: now(), userId: viewer.id, language, appVersion, series, body })
  return reason ? { status: 422 as const, body: { reason } } : { status: 200 as const, body: 'OK' as const }
}

export const playback = {
  'v4.series.seriesPlaylist': async ({ params, query, viewer, language }, { database, catalogue }) => {
    const series = catalogue.byId.get(params.seriesId)
    if (!series) return { status: 404, body: 'Series not found' }
    const [progress, unlocked] = await Promise.all([
      findProgress(database, viewer.id, series.id),
      findUnlocked(database, viewer.id),
    ])
    const initialBranch = series.branches.find(({ id }) => String(id) === query.overrideInitialBranchId)
    // The requested branch counts only while the viewer has no progress. With progress, or with an
    // id that the series doesn't have, `findBranch` decides.
    const branch = (!progress && initialBranch) || findBranch(series, viewer.id, language, progress)
    // The whole branch, for the totals below. `playlistItems` has only the reachable part.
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
  'v3.series.progress.update': updateProgress,
  'v3.series.progress.position.update': updateProgress,
} satisfies Handlers
