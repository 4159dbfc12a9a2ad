import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'

/** The properties that identify an episode in events. */
export const describeEpisode = (
  { seriesId, seriesTitle, seriesSlug, branchId, branchName }: PlayerSeries,
  { id, number }: Pick<PlaylistEpisode, 'id' | 'number'>,
) => ({
  seriesId,
  seriesTitle,
  seriesSlug,
  branchId,
  branchName,
  episodeId: id,
  episodeNumber: number,
})
