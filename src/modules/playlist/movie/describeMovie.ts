import type { PlaylistFacts } from '@/contract/records/playlist'

/** The properties that identify a series in the events of movie mode. */
export const describeMovie = ({ seriesId, branchId, branchName }: PlaylistFacts) => ({
  seriesId,
  branchData: { id: branchId, name: branchName },
})
