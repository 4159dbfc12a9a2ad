import { z } from 'zod'
import { notNegative } from '../values'

export const SeriesProgressBody = z.object({
  branchId: notNegative,
  branchName: z.string(),
  currentEpisodeId: notNegative,
  /** In ms. */
  currentPosition: notNegative,
  currentEpisodeNumber: notNegative,
  /** In ms. */
  currentDuration: z.number().optional(),
  seriesSlug: z.string(),
  isCompleted: z.boolean().optional(),
})
export type SeriesProgressBody = z.infer<typeof SeriesProgressBody>
