import { z } from 'zod'
import type { c } from '../../builder'

export const getUnleashClientRouter = (builder: typeof c) =>
  builder.router(
    {
      getVariant: {
        summary: 'Gets user AB test variants',
        method: 'GET',
        path: '/variants',
        query: () => z.object({ flagName: z.string() }),
        responses: {
          200: () =>
            z
              .object({
                payload: z.unknown().optional(),
                variantName: z.string(),
                isEnabled: z.boolean(),
                isReady: z.boolean(),
              })
              .nullable(),
        },
      },
      setVariant: {
        summary: 'Appends an AB test variant to the user',
        method: 'POST',
        path: '/append-variant',
        body: () =>
          z.object({
            flagName: z.string(),
            variantName: z.string(),
            enabled: z.boolean(),
            payload: z.unknown().optional(),
          }),
        responses: { 201: () => z.object({ success: z.boolean() }) },
      },
    },
    { pathPrefix: '/unleash-client' },
  )
