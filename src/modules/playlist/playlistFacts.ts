/** What the events of a playlist tell of its series. */
export interface PlaylistFacts {
  seriesId: number
  seriesSlug: string
  seriesTitle: string
  branchId: number
  branchName: string
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}
