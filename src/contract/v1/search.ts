import { z } from 'zod'
import { c } from '../builder'
import { contentPlatform, language, viewerHeaders } from '../values'

export const searchRouter = c.router(
  {
    prefetchData: {
      summary: 'Gets all tags & cast member data for all series, before searching',
      method: 'GET',
      path: '/prefetch-data',
      query: () => z.object({ platform: contentPlatform.optional() }),
      responses: { 200: c.type<unknown>() },
    },
  },
  { pathPrefix: '/search', baseHeaders: () => viewerHeaders.extend({ language }) },
)
