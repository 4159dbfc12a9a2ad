/*
 * Gathers the schemas and value lists for recommendations from the database definitions and gives
 * some of them new names. The series schema starts from the insert schema and overrides four
 * fields, so that an id sent as text and timestamps sent as strings are accepted.
 */
import { z } from 'zod'
import { exclusiveForPlatforms, seriesInsert } from '../../database/series'
import { tagKinds as tagKindsEnum } from '../../database/tags'

export { episodeSelect as SelectSeriesEpisode } from '../../database/episodes'
export {
  iterableRecommendationNotificationInsert as IterableRecommendationNotificationSchema,
  recommendationSeriesStoreInsert as RecommendationSeriesStoreSchema,
  recommendationUserStoreInsert as RecommendationUserStoreSchema,
} from '../../database/recommendations'

/**
 * Read from the database enums, so these lists follow any change made there.
 */
export const supportedPlatforms = exclusiveForPlatforms.enumValues
export const tagKinds = tagKindsEnum.enumValues

/** A series as the recommendation service sends it. */
export const SeriesSchema = seriesInsert.extend({
  id: z.coerce.number<number>(),
  language: z.string(),
  createdAt: z.string(),
  updatedAt: z.string(),
})
