import { z } from 'zod'
import { c } from '../builder'
import { listOf } from '../readers'
import { type DiscoveryShelf, readShelf } from '../records/series'
import { contentPlatform, language } from '../values'

/** These routes also exist in versions 2 and 3 of the API. */
export const discoveryRouter = c.router(
  {
    shelves: {
      summary: 'Get all shelves',
      method: 'GET',
      path: '/shelves',
      query: () =>
        z.object({
          language: language.optional(),
          platform: contentPlatform.optional(),
          overrideTestMorvelaTVRecommendations: z.string().optional(),
          overrideTestPromoCover: z.string().optional(),
        }),
      responses: { 200: c.type<unknown>() },
      deprecated: true,
    },
    developerShelves: {
      summary: 'Get all developer shelves',
      method: 'GET',
      path: '/developer-shelves',
      query: () => z.object({ language: language.optional() }),
      responses: { 200: c.type<DiscoveryShelf[]>(listOf(readShelf)) },
    },
  },
  { pathPrefix: '/discovery' },
)
