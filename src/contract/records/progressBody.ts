import { z } from 'zod'
import { nonNegative } from '../values'

export const SeriesProgressBody = z.object({
  branchId: nonNegative,
  branchName: z.string(),
  currentEpisodeId: nonNegative,
  /** In ms. */
  currentPosition: nonNegative,
  currentEpisodeNumber: nonNegative,
  /** In ms. */
  currentDuration: z.number().optional(),
  seriesSlug: z.string(),
  isCompleted: z.boolean().optional(),
})
export type SeriesProgressBody = z.infer<typeof SeriesProgressBody>
