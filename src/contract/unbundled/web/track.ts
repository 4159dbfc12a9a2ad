import { z } from 'zod'
import type { c } from '../../builder'

export const getTrackRouter = (builder: typeof c) =>
  builder.router(
    {
      info: {
        summary: 'Track info event',
        method: 'POST',
        path: '/info',
        body: () =>
          z.object({
            name: z.string(),
            properties: z.record(z.string(), z.unknown()).optional(),
            locale: z.string(),
            secureUserId: z.string().nullish(),
          }),
        responses: { 200: 'ok' },
      },
    },
    { pathPrefix: '/track' },
  )
