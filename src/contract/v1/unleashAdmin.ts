import { z } from 'zod'
import type { c } from '../builder'
import { boolean, listOf, object, optional, string } from '../readers'
import type { VariantPayload } from '../records/featureFlags'
import { readPayload } from '../toggles'

export const getUnleashAdminRouter = (builder: typeof c) =>
  builder.router(
    {
      getFlags: {
        summary: 'Gets unleash flags',
        method: 'GET',
        path: '/flags',
        query: () => z.object({ includeReleaseFalgs: z.coerce.boolean<boolean>().optional() }),
        responses: {
          200: builder.type<{ name: string; description: string; isEnabled: boolean }[]>(
            listOf(object({ name: string, isEnabled: boolean })),
          ),
        },
      },
      getVariant: {
        summary: 'Gets unleash variant',
        method: 'GET',
        path: '/flags/:flagName/variants',
        pathParams: () => z.object({ flagName: z.string() }),
        responses: {
          200: builder.type<VariantPayload[]>(
            listOf(
              object({
                name: string,
                payload: optional(readPayload),
              }),
            ),
          ),
        },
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
