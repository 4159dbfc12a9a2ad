import { z } from 'zod'
import { nonNegative } from '../values'

export const SeriesProgressBody = z.object({
  branchId: nonNegative,
  branchName: z.string(),
  currentEpisodeId: nonNegative,
  /** Position in the current episode, in ms. */
  currentPosition: nonNegative,
  currentEpisodeNumber: nonNegative,
  /** Duration of the current episode, in ms. */
  currentDuration: z.number().optional(),
  seriesSlug: z.string(),
  isCompleted: z.boolean().optional(),
})
export type SeriesProgressBody = z.infer<typeof SeriesProgressBody>
