import { z } from 'zod'
import { c } from '../builder'
import { boolean, mapOf, object } from '../readers'
import type { BrannocFeatureFlagName } from '../records/featureFlags'

export const featureFlagsRouter = c.router(
  {
    getFeatureFlags: {
      method: 'GET',
      path: '/',
      isPublic: true,
      query: () => z.object({ deviceId: z.string() }),
      responses: {
        200: c.type<{ featureFlags: Partial<Record<BrannocFeatureFlagName, boolean>> }>(
          object({ featureFlags: mapOf(boolean) }),
        ),
      },
    },
  },
  { pathPrefix: '/feature-flags' },
)
