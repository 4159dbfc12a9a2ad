import { z } from 'zod'
import { c } from '../builder'
import { listOf, number, optional, or, record, text, time } from '../readers'
import { readBranch, readEpisode } from '../records/playlist'
import {
  type Countdown,
  StartCountdownBody,
  UnlockEpisodeBody,
  type UnlockEpisodeResponse,
} from '../records/unlock'
import { episodePath, idText, languageHeader, seriesPath, viewerHeaders } from '../values'

const readCountdown = record<Countdown>({ countdownExpiresAtISO: time })
const readUnlocked = record<UnlockEpisodeResponse[200]>({
  branchData: readBranch,
  protectedStreamUrl: text,
  nextEpisodes: optional(listOf(readEpisode)),
})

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
          201: c.type<Countdown>(readCountdown),
          404: 'Series not found',
          /** One is running already. */
          409: c.type<Partial<Countdown>>(record({ countdownExpiresAtISO: optional(time) })),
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
          200: c.type<UnlockEpisodeResponse[200]>(readUnlocked),
          402: c.type<UnlockEpisodeResponse[402]>(or(record({}), {})),
          403: c.type<UnlockEpisodeResponse[403]>(or(record({}), {})),
          404: 'Series not found',
          412: c.type<UnlockEpisodeResponse[412]>(record({ updatedCost: number })),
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
