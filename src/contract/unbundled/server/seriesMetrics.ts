import { z } from 'zod'
import { c } from '../../builder'
import { seriesPathParams } from '../../values'

export const seriesMetricsRouter = c.router(
  {
    getShareCount: {
      summary: 'Gets the share count for a given series',
      method: 'GET',
      path: '/share-count/:seriesId',
      pathParams: () => seriesPathParams,
      responses: { 200: () => z.object({ shareCount: z.number() }) },
    },
    updateMetrics: {
      summary: 'Cron webhook to update series metrics for all series',
      method: 'POST',
      path: '/update',
      body: c.noBody(),
      responses: { 200: () => z.object({ message: z.literal('ok') }) },
    },
  },
  { pathPrefix: '/series-metrics' },
)
