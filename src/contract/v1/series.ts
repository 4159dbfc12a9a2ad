import { z } from 'zod'
import { c } from '../builder'
import { listOf, mapOf, number, object, optional } from '../readers'
import { readProgress, type SeriesProgress } from '../records/progress'
import { readSeriesDetails, type SeriesDetails } from '../records/series'
import type { SeriesAutoUnlockSetting } from '../records/wallet'
import { languageHeader, nonNegative, requiredString, requiredUserQuery, seriesPathParams } from '../values'

export const seriesRouter = c.router(
  {
    details: {
      summary: 'Gets the series details',
      method: 'GET',
      path: '/:seriesId',
      pathParams: () => seriesPathParams,
      responses: { 200: c.type<SeriesDetails>(readSeriesDetails), 404: 'Series not found' },
    },
    progress: {
      all: {
        summary: 'Gets all series in progress for a user',
        method: 'GET',
        path: '/progress/all',
        query: () => requiredUserQuery,
        responses: {
          200: c.type<Record<string, SeriesProgress> | undefined>(optional(mapOf(readProgress))),
        },
        deprecated: true,
      },
      latest: {
        summary: 'Get latest watched series',
        method: 'GET',
        path: '/progress/latest',
        query: () => requiredUserQuery,
        responses: { 200: c.type<unknown>() },
      },
      updateEpisode: {
        summary: 'Updates the series in progress for a user',
        method: 'POST',
        path: '/progress/update',
        body: () =>
          z.object({
            userId: requiredString,
            seriesId: nonNegative,
            currentEpisodeId: nonNegative,
            currentPosition: nonNegative,
            currentEpisodeNumber: nonNegative,
            currentDuration: z.number().optional(),
            seriesSlug: z.string().optional(),
            branchId: z.number().optional(),
            branchName: z.string().optional(),
            isCompleted: z.coerce.boolean<boolean>().optional(),
          }),
        responses: { 200: 'OK' },
        deprecated: true,
      },
    },
    episodes: {
      summary: 'Gets all episodes for a series curated for a given user',
      method: 'GET',
      path: '/episodes',
      query: () => z.object({ userId: requiredString, seriesId: nonNegative }),
      headers: () => languageHeader,
      responses: { 200: c.type<unknown>() },
      deprecated: true,
    },
    episode: {
      unlock: {
        summary: 'Unlocks an episode for a user',
        method: 'POST',
        path: '/episode/unlock',
        body: () =>
          z.object({
            userId: requiredString,
            seriesId: nonNegative,
            episodeId: nonNegative,
            episodeNumber: nonNegative,
            cost: nonNegative,
            autoUnlocked: z.boolean(),
            autoUnlockNextEpisode: z.boolean(),
            branchId: z.number().optional(),
            branchName: z.string().optional(),
          }),
        responses: { 200: c.type<unknown>(), 403: c.type<unknown>() },
        deprecated: true,
      },
    },
    updateAutoUnlock: {
      summary: 'Updates auto unlock setting for a given series',
      method: 'POST',
      path: '/update-auto-unlock',
      body: () => z.object({ userId: requiredString, seriesId: nonNegative, autoUnlock: z.boolean() }),
      responses: { 201: 'Saved', 404: 'Series not found' },
    },
    autoUnlockSettings: {
      summary: 'Gets the auto unlock setting for all series in progress for a user',
      method: 'GET',
      path: '/auto-unlock-setting',
      query: () => requiredUserQuery,
      responses: {
        200: c.type<{ seriesAutoUnlockSettings: SeriesAutoUnlockSetting[] }>(
          object({ seriesAutoUnlockSettings: listOf(object<SeriesAutoUnlockSetting>({ seriesId: number })) }),
        ),
      },
    },
  },
  { pathPrefix: '/series' },
)
