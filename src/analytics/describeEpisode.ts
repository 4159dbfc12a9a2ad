import type { PlaylistEpisode, PlaylistFacts } from '@/contract/records/playlist'

/** The properties that identify an episode in events. */
export const describeEpisode = (
  { seriesId, seriesTitle, seriesSlug, branchId, branchName }: PlaylistFacts,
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
