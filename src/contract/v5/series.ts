import { z } from 'zod'
import { c } from '../builder'
import {
  type Countdown,
  StartCountdownBody,
  UnlockEpisodeBody,
  type UnlockEpisodeResponse,
} from '../records/unlock'
import { episodePath, idText, languageHeader, seriesPath, viewerHeaders } from '../values'

export const seriesRouter = c.router(
  {
    progress: {
      startCountdown: {
        summary: 'Starts the countdown timer for the next episode',
        method: 'POST',
        path: '/:seriesId/start-countdown',
        pathParams: () => seriesPath,
        headers: () => languageHeader,
        body: () => StartCountdownBody,
        responses: {
          201: c.type<Countdown>(),
          404: 'Series not found',
          /** One is running already. */
          409: c.type<Countdown>(),
          500: c.type<unknown>(),
        },
      },
    },
    episode: {
      unlock: {
        summary: 'Unlocks an episode for a user',
        method: 'PUT',
        path: '/:seriesId/episode/:episodeId/unlock',
        pathParams: () => episodePath,
        headers: () => languageHeader,
        body: () => UnlockEpisodeBody,
        responses: {
          200: c.type<UnlockEpisodeResponse[200]>(),
          402: c.type<UnlockEpisodeResponse[402]>(),
          403: c.type<UnlockEpisodeResponse[403]>(),
          404: 'Series not found',
          412: c.type<UnlockEpisodeResponse[412]>(),
        },
      },
    },
    migrateToBranch: {
      summary: 'Migrate to a specific branch for a series',
      method: 'POST',
      path: '/:seriesId/migrate-to-branch',
      pathParams: () => seriesPath,
      body: () => z.object({ branchId: idText }),
      responses: { 200: 'ok', 404: 'Series not found' },
    },
  },
  { pathPrefix: '/series', baseHeaders: () => viewerHeaders },
)
