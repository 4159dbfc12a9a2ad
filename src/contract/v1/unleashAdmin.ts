import { z } from 'zod'
import type { c } from '../builder'
import { variantPayloadSchema } from '../records/featureFlags'

export const getUnleashAdminRouter = (builder: typeof c) =>
  builder.router(
    {
      getFlags: {
        summary: 'Gets unleash flags',
        method: 'GET',
        path: '/flags',
        query: () => z.object({ includeReleaseFalgs: z.coerce.boolean<boolean>().optional() }),
        responses: {
          200: () => z.array(z.object({ name: z.string(), description: z.string(), isEnabled: z.boolean() })),
        },
      },
      getVariant: {
        summary: 'Gets unleash variant',
        method: 'GET',
        path: '/flags/:flagName/variants',
        pathParams: () => z.object({ flagName: z.string() }),
        responses: { 200: () => z.array(variantPayloadSchema) },
      },
      getAllFlagsDetailed: {
        summary: 'Gets all unleash flags with full environment, strategy, and variant details',
        method: 'GET',
        path: '/flags/detailed',
        query: () => z.object({ includeReleaseFlags: z.coerce.boolean<boolean>().optional() }),
        responses: { 200: builder.type<unknown>() },
      },
    },
    { pathPrefix: '/admin' },
  )
