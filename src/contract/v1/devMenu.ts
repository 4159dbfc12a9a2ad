import { z } from 'zod'
import { c } from '../builder'
import { requiredString } from '../values'

export const devMenuRouter = c.router(
  {
    unlock: {
      summary: 'Unlocks the dev menu on the client',
      method: 'POST',
      path: '/unlock',
      body: () => z.object({ password: requiredString }),
      responses: { 200: 'Granted', 403: 'Forbidden' },
    },
  },
  { pathPrefix: '/dev-menu' },
)
