import { z } from 'zod'
import { c } from '../builder'
import { mapOf, record, truth } from '../readers'
import type { BrannocFeatureFlagName } from '../records/featureFlags'

export const featureFlagsRouter = c.router(
  {
    getFeatureFlags: {
      method: 'GET',
      path: '/',
      isOpen: true,
      query: () => z.object({ deviceId: z.string() }),
      responses: {
        200: c.type<{ featureFlags: Partial<Record<BrannocFeatureFlagName, boolean>> }>(
          record({ featureFlags: mapOf(truth) }),
        ),
      },
    },
  },
  { pathPrefix: '/feature-flags' },
)
