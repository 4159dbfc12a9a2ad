import { z } from 'zod'
import { c } from '../builder'
import { dateString, listOf, number, object, optional, string, withDefault } from '../readers'
import { readBranch, readEpisode } from '../records/playlist'
import {
  type Countdown,
  StartCountdownBody,
  UnlockEpisodeBody,
  type UnlockEpisodeResponse,
} from '../records/unlock'
import { episodePathParams, idParam, languageHeader, seriesPathParams, viewerHeaders } from '../values'

const readCountdown = object<Countdown>({ countdownExpiresAtISO: dateString })
const readUnlocked = object<UnlockEpisodeResponse[200]>({
  branchData: readBranch,
  protectedStreamUrl: string,
  nextEpisodes: optional(listOf(readEpisode)),
})

export const seriesRouter = c.router(
  {
    progress: {
      startCountdown: {
        summary: 'Starts the countdown timer for the next episode',
        method: 'POST',
        path: '/:seriesId/start-countdown',
        pathParams: () => seriesPathParams,
        headers: () => languageHeader,
        body: () => StartCountdownBody,
        responses: {
          201: c.type<Countdown>(readCountdown),
          404: 'Series not found',
          /** A countdown is already running. The body contains the time when it ends. */
          409: c.type<Partial<Countdown>>(object({ countdownExpiresAtISO: optional(dateString) })),
          500: c.type<unknown>(),
        },
      },
    },
    episode: {
      unlock: {
        summary: 'Unlocks an episode for a user',
        method: 'PUT',
        path: '/:seriesId/episode/:episodeId/unlock',
        pathParams: () => episodePathParams,
        headers: () => languageHeader,
        body: () => UnlockEpisodeBody,
        responses: {
          200: c.type<UnlockEpisodeResponse[200]>(readUnlocked),
          402: c.type<UnlockEpisodeResponse[402]>(withDefault(object({}), {})),
          403: c.type<UnlockEpisodeResponse[403]>(withDefault(object({}), {})),
          404: 'Series not found',
          412: c.type<UnlockEpisodeResponse[412]>(object({ updatedCost: number })),
        },
      },
    },
    migrateToBranch: {
      summary: 'Migrate to a specific branch for a series',
      method: 'POST',
      path: '/:seriesId/migrate-to-branch',
      pathParams: () => seriesPathParams,
      body: () => z.object({ branchId: idParam }),
      responses: { 200: 'ok', 404: 'Series not found' },
    },
  },
  { pathPrefix: '/series', baseHeaders: () => viewerHeaders },
)
