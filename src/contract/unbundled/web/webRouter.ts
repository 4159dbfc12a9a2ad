import { z } from 'zod'
import { c } from '../../builder'
import { UnlockEpisodeBody } from '../../records/unlock'
import { walletSchema } from '../../records/wallet'
import { episodePathParams } from '../../values'
import { untyped } from '../responses'
import { getTrackRouter } from './track'

const persistRouter = c.router(
  {
    session: {
      summary: 'Save session info',
      method: 'POST',
      path: '/session',
      body: () => z.object({ visitorId: z.string() }),
      responses: { 200: 'ok' },
    },
    wallet: {
      summary: 'Save wallet balance',
      method: 'POST',
      path: '/wallet',
      body: () => walletSchema,
      responses: { 200: 'ok' },
    },
    subscribeToMarketingEmails: {
      summary: 'Subscribe to marketing emails',
      method: 'POST',
      path: '/subscribe-to-marketing-emails',
      body: () => z.object({ onlyForNew: z.boolean().optional() }),
      responses: { 200: 'ok', 500: 'error' },
    },
  },
  { pathPrefix: '/persist' },
)

const userRouter = c.router(
  {
    setAuth: {
      summary: 'Sets user authentication',
      method: 'POST',
      path: '/set-auth',
      headers: () => z.object({ authorization: z.string() }),
      body: () => z.object({ idToken: z.string() }),
      responses: { 200: untyped, 401: untyped, 403: untyped },
    },
  },
  { pathPrefix: '/user' },
)

const unlockRouter = c.router(
  {
    unlock: {
      summary: 'Unlocks an episode for a user',
      method: 'POST',
      path: '/:seriesId/episode/:episodeId',
      pathParams: () => episodePathParams,
      body: () => UnlockEpisodeBody,
      responses: { 200: untyped, 401: untyped, 403: untyped, 412: untyped },
    },
  },
  { pathPrefix: '/unlock' },
)

/** Routes of the server behind the web pages, which is separate from the main service. */
export const qnvWebRouter = c.router(
  { persist: persistRouter, user: userRouter, track: getTrackRouter(c), unlock: unlockRouter },
  { pathPrefix: '/api', strictStatusCodes: true },
)
