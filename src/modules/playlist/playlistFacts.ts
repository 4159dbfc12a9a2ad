import type { PlayerSeries, PlaylistEpisode } from '@/contract/records/playlist'

/** What the events of the movie tell of it. */
export const describeMovie = ({ seriesId, branchId, branchName }: PlayerSeries) => ({
  seriesId,
  branchData: { id: branchId, name: branchName },
})

/** What they tell of one episode. */
export const describeEpisode = (
  { seriesId, seriesSlug, seriesTitle, branchId, branchName }: PlayerSeries,
  { id, number, cost }: PlaylistEpisode,
) => ({
  seriesId,
  seriesSlug,
  seriesTitle,
  episodeId: id,
  episodeNumber: number,
  cost,
  branchId,
  branchName,
})
