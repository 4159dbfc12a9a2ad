import { z } from 'zod'
import { c } from '../builder'
import { SeriesProgressBody } from '../records/progressBody'
import { readSeriesLookup, readSeriesMetadata, type SeriesLookup } from '../records/series'
import { EarlierUnlockBody } from '../records/unlock'
import {
  episodePathParams,
  idParam,
  language,
  languageHeader,
  seriesPathParams,
  viewerHeaders,
} from '../values'

export const seriesRouter = c.router(
  {
    metadata: {
      summary: 'Gets the metadata for a series by slug',
      method: 'GET',
      path: '/:slug/metadata',
      pathParams: () => z.object({ slug: z.string() }),
      responses: { 200: c.type<SeriesLookup>(readSeriesMetadata), 404: 'Series not found' },
    },
    episodes: {
      summary: 'Gets all episodes for a series curated for a given user',
      method: 'GET',
      path: '/:seriesId/episodes',
      pathParams: () => seriesPathParams,
      query: () => z.object({ language: language.optional() }),
      headers: () => languageHeader,
      responses: { 200: c.type<unknown>() },
    },
    episode: {
      unlock: {
        summary: 'Unlocks an episode for a user',
        method: 'PUT',
        path: '/:seriesId/episode/:episodeId/unlock',
        pathParams: () => episodePathParams,
        body: () => EarlierUnlockBody,
        responses: { 200: c.type<unknown>(), 403: c.type<unknown>(), 412: c.type<unknown>() },
      },
    },
    progress: {
      update: {
        summary: 'Updates the series in progress for a user',
        method: 'PUT',
        path: '/:seriesId/progress/update',
        pathParams: () => seriesPathParams,
        body: () => SeriesProgressBody,
        responses: { 200: 'OK' },
      },
    },
    details: {
      summary: 'Gets the series details',
      method: 'GET',
      path: '/',
      query: () => z.union([z.strictObject({ seriesId: idParam }), z.strictObject({ slug: z.string() })]),
      responses: { 200: c.type<SeriesLookup>(readSeriesLookup), 404: 'Series not found' },
    },
  },
  { pathPrefix: '/series', baseHeaders: () => viewerHeaders },
)
