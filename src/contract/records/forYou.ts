import { z } from 'zod'

/** A series with its clips for the "For You" feed. */
export const clientForYouItemGroup = z.object({
  seriesId: z.number(),
  seriesSlug: z.string(),
  title: z.string(),
  summary: z.string(),
  seriesCoverUrl: z.string(),
  shareCount: z.number(),
  items: z.array(z.object({ id: z.number(), videoUrl: z.string() })),
})
export type ClientForYouItemGroup = z.infer<typeof clientForYouItemGroup>

/** A clip of the "For You" feed, together with the fields of its series. */
export type ForYouFeedEntry = Omit<ClientForYouItemGroup, 'items'> & ClientForYouItemGroup['items'][number]
