import { z } from 'zod'
import { c } from '../builder'
import { listOf, number, object } from '../readers'
import type { SeriesRecommendation } from '../records/series'
import { contentPlatform, language, seriesPathParams } from '../values'

export const recommendationsRouter = c.router(
  {
    seriesToSeries: {
      summary: 'Get recommendations based on a series',
      method: 'GET',
      path: '/:seriesId',
      pathParams: () => seriesPathParams,
      query: () => z.object({ language, platform: contentPlatform.optional() }),
      responses: { 200: c.type<SeriesRecommendation[]>(listOf(object({ seriesId: number }))) },
    },
  },
  { pathPrefix: '/recommendations' },
)
