import { z } from 'zod'
import { c } from '../builder'
import { brannocFeatureFlagNameSchema } from '../records/featureFlags'

export const featureFlagsRouter = c.router(
  {
    getFeatureFlags: {
      method: 'GET',
      path: '/',
      isOpen: true,
      query: () => z.object({ deviceId: z.string() }),
      responses: {
        200: () => z.object({ featureFlags: z.partialRecord(brannocFeatureFlagNameSchema, z.boolean()) }),
      },
    },
  },
  { pathPrefix: '/feature-flags' },
)
