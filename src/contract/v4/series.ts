import { z } from 'zod'
import { c } from '../builder'
import { readPlaylist, type SeriesPlaylist } from '../records/playlist'
import { EarlierUnlockBody } from '../records/unlock'
import { episodePathParams, languageHeader, seriesPathParams, viewerHeaders } from '../values'

export const seriesRouter = c.router(
  {
    progress: {
      startCountdown: {
        summary: 'Starts the countdown timer for the next episode',
        method: 'POST',
        path: '/:seriesId/start-countdown',
        pathParams: () => seriesPathParams,
        body: () => z.object({ clientEndTime: z.coerce.date<Date>() }),
        responses: { 201: c.type<unknown>(), 403: c.type<unknown>() },
      },
    },
    seriesPlaylist: {
      summary: 'Gets all episodes for a series curated for a given user',
      method: 'GET',
      path: '/:seriesId/playlist',
      pathParams: () => seriesPathParams,
      query: () =>
        z.object({
          /** Any value counts as true, even "false". To pass false, leave the parameter out. */
          includeEpisodeDurations: z.coerce.boolean<boolean>().optional(),
          overrideInitialBranchId: z.coerce.string<string | number>().optional(),
        }),
      headers: () => languageHeader,
      responses: { 200: c.type<SeriesPlaylist>(readPlaylist), 404: 'Series not found' },
    },
    episode: {
      unlock: {
        summary: 'Unlocks an episode for a user',
        method: 'PUT',
        path: '/:seriesId/episode/:episodeId/unlock',
        pathParams: () => episodePathParams,
        headers: () => languageHeader,
        body: () => EarlierUnlockBody.extend({ isCountdownUnlocked: z.boolean().optional() }),
        responses: { 200: c.type<unknown>(), 403: c.type<unknown>(), 412: c.type<unknown>() },
      },
    },
  },
  { pathPrefix: '/series', baseHeaders: () => viewerHeaders },
)
