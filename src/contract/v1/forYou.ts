import { z } from 'zod'
import { c } from '../builder'
import { clientForYouItemGroup } from '../records/forYou'

export const forYouRouter = c.router(
  {
    getForYouItemGroups: {
      method: 'GET',
      path: '/items',
      responses: { 200: () => z.array(clientForYouItemGroup) },
    },
  },
  { pathPrefix: '/for-you' },
)
