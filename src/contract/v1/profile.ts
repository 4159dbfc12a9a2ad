import { z } from 'zod'
import { c } from '../builder'
import { object, string } from '../readers'
import { requiredUserQuery } from '../values'

export const profileRouter = c.router(
  {
    wallet: {
      summary: 'Gets wallet information',
      method: 'GET',
      path: '/wallet',
      query: () => requiredUserQuery,
      responses: { 200: c.type<unknown>() },
      deprecated: true,
    },
    subscribeToMarketingEmails: {
      summary: 'Subscribe to marketing emails',
      method: 'PATCH',
      path: '/subscribe-to-marketing-emails',
      body: () => z.object({ subscribe: z.boolean(), onlyForNew: z.boolean().optional() }),
      responses: { 204: c.noBody() },
    },
    marketingChannelSubscribeStatus: {
      summary: 'Checks marketing emails subscription status for the user',
      method: 'GET',
      path: '/marketing-channel-subscribe-status',
      // `value` is "yes", "no", or "empty" if the viewer hasn't chosen yet.
      responses: { 200: c.type<{ value: string }>(object({ value: string })) },
    },
  },
  { pathPrefix: '/profile' },
)
