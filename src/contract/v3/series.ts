import { z } from 'zod'
import { c } from '../builder'
import { number, object, string } from '../readers'
import { SeriesProgressBody } from '../records/progressBody'
import { EarlierUnlockBody } from '../records/unlock'
import {
  contentPlatform,
  episodePathParams,
  idParam,
  language,
  languageHeader,
  seriesPathParams,
} from '../values'

export const seriesRouter = c.router(
  {
    episode: {
      unlock: {
        summary: 'Unlocks an episode for a user',
        method: 'PUT',
        path: '/:seriesId/episode/:episodeId/unlock',
        pathParams: () => episodePathParams,
        headers: () => languageHeader.extend({ 'app-version': z.string().optional() }),
        body: () => EarlierUnlockBody,
        responses: { 200: c.type<unknown>(), 403: c.type<unknown>(), 412: c.type<unknown>() },
      },
    },
    progress: {
      update: {
        summary: 'Updates the series in progress for a user with validation',
        method: 'PUT',
        path: '/:seriesId/progress/update',
        pathParams: () => seriesPathParams,
        body: () => SeriesProgressBody,
        responses: {
          200: 'OK',
          404: 'Series not found',
          422: c.type<{ reason: string }>(object({ reason: string })),
        },
      },
      position: {
        update: {
          summary: 'Updates current position in series',
          method: 'PUT',
          path: '/:seriesId/progress/position/update',
          pathParams: () => seriesPathParams,
          body: () => SeriesProgressBody,
          responses: {
            200: 'OK',
            404: 'Series not found',
            422: c.type<{ reason: string }>(object({ reason: string })),
          },
        },
      },
    },
    seriesPlaylist: {
      summary: 'Gets all episodes for a series curated for a given user',
      method: 'GET',
      path: '/:seriesId/playlist',
      pathParams: () => seriesPathParams,
      query: () =>
        z.object({
          includeEpisodeDurations: z.coerce.boolean<boolean>().optional(),
          overrideTestWaitTimerMetadataVariant: z.string().optional(),
          overrideInitialBranchId: z.coerce.string<string | number>().optional(),
          userTimezoneOffset: z.number().optional(),
        }),
      headers: () => languageHeader,
      responses: { 200: c.type<unknown>() },
    },
    unlockFullSeriesPlaylist_ROKU_TEMP: {
      summary:
        'Temporary endpoint for roku MVP; unlocks and gets all episodes for a series, for a specific user',
      method: 'GET',
      path: '/:seriesId/playlist-roku-temp',
      pathParams: () => seriesPathParams,
      query: () => z.object({ language: language.optional() }),
      headers: () => languageHeader,
      responses: { 200: c.type<unknown>() },
    },
    detailsWithEpisode: {
      summary:
        'Gets the details for a series by id with either the first episode in the series or the specified episode number',
      method: 'GET',
      path: '/:seriesId',
      pathParams: () => seriesPathParams,
      query: () =>
        z.object({
          language,
          platform: contentPlatform.optional(),
          episodeNumber: z.coerce.number<number>().optional(),
          source: z.string(),
          overrideBranchIdIfNoProgress: z.coerce.number<number>().optional(),
        }),
      responses: { 200: c.type<unknown>(), 404: 'Series not found' },
    },
    resolveLocale: {
      summary: 'Resolves a series ID to the correct localized version for the target language',
      method: 'GET',
      path: '/:seriesId/resolve-locale/:locale',
      pathParams: () => z.object({ seriesId: idParam, locale: language }),
      responses: {
        200: c.type<{ resolvedSeriesId: number }>(object({ resolvedSeriesId: number })),
        404: 'Series not found',
      },
    },
  },
  { pathPrefix: '/series' },
)
