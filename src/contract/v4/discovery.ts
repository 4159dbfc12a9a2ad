import { z } from 'zod'
import { c } from '../builder'
import { type DiscoveryShelf, type DiscoveryShelvesResponse, readShelf, readShelves } from '../records/series'
import { contentPlatform, language } from '../values'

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
          overrideBranchId: z.coerce.string<string | number>().optional(),
          genreSelected: z.string().optional(),
          overrideMetadataVariantId: z.string().optional(),
        }),
      responses: { 200: c.type<DiscoveryShelvesResponse>(readShelves) },
    },
    shelf: {
      summary: 'Get a specific shelf',
      method: 'GET',
      path: '/shelf',
      query: () => z.object({ slug: z.string(), language, platform: contentPlatform.optional() }),
      responses: { 200: c.type<DiscoveryShelf>(readShelf), 404: 'Shelf not found' },
    },
  },
  { pathPrefix: '/discovery' },
)
