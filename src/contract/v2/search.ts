import { z } from 'zod'
import { c } from '../builder'
import { readSearchData, type SearchPrefetchData } from '../records/series'
import { contentPlatform } from '../values'

export const searchRouter = c.router(
  {
    search: {
      summary: 'Search for a series',
      method: 'GET',
      path: '/by-query',
      query: () => z.object({ q: z.string() }),
      responses: { 200: c.type<unknown>() },
    },
    prefetchData: {
      summary: 'Gets all searchable data',
      method: 'GET',
      path: '/prefetch-data',
      query: () => z.object({ platform: contentPlatform.optional() }),
      responses: { 200: c.type<SearchPrefetchData>(readSearchData) },
    },
  },
  { pathPrefix: '/search' },
)
