import type { PlayerSeries } from '@/contract/records/playlist'

/** The properties that identify a series in the events of movie mode. */
export const describeMovie = ({ seriesId, branchId, branchName }: PlayerSeries) => ({
  seriesId,
  branchData: { id: branchId, name: branchName },
})
