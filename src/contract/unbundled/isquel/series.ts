/*
 * Declares the routes under /series and merges them with the branch, episode and metadata test
 * routes into one router. The routes here cover the series itself: reading, creating, changing,
 * publishing, its language versions, CRM texts, cast and tags. Cast and tags are written by their
 * own routes because the series schema leaves them out.
 */
import { z } from 'zod'
import { c, type Routes } from '../../builder'
import { language, seriesPathParams } from '../../values'
import { responses } from '../responses'
import {
  SeriesOrLocalizedSeriesWithCRMNotificationsSchema,
  seriesLocalizationSchema,
  seriesWriteSchema,
} from './contentSchemas'
import { branchRoutes } from './seriesBranches'
import { episodeRoutes } from './seriesEpisodes'
import { metadataTestRoutes } from './seriesTests'

/**
 * The satisfies clause checks each route against Routes, while "as const" keeps methods and paths
 * as literal types. The fixed path /with-localizations stands before /:seriesId, which matters to
 * a server that matches GET paths in order of declaration.
 */
const seriesRoutes = {
  all: {
    summary: 'Gets all series',
    method: 'GET',
    path: '/',
    responses: responses.untypedOrFailed,
  },
  allSeriesWithLocalizations: {
    summary: 'Gets all series with their language versions',
    method: 'GET',
    path: '/with-localizations',
    responses: responses.untypedOrFailed,
  },
  createSeries: {
    summary: 'Creates a series',
    method: 'POST',
    path: '/',
    // Creating needs each required field of the write schema, unlike updateSeries, which accepts a
    // part of them.
    body: () => seriesWriteSchema,
    responses: responses.createdOrFailed,
  },
  getSeries: {
    summary: 'Gets a series',
    method: 'GET',
    path: '/:seriesId',
    pathParams: () => seriesPathParams,
    responses: responses.untypedOrFailed,
  },
  updateNotificationsContent: {
    summary: "Sets the CRM's texts of a series or of one of its language versions",
    method: 'PATCH',
    path: '/update-crm-content',
    // The body decides the target: seriesId means the series, seriesLocalizationId one of its
    // language versions. All the notification fields are required here, in contrast to the
    // external route for the same texts.
    body: () => SeriesOrLocalizedSeriesWithCRMNotificationsSchema,
    responses: responses.untypedOrFailed,
  },
  updateSeries: {
    summary: 'Changes a series',
    method: 'PUT',
    path: '/:seriesId',
    pathParams: () => seriesPathParams,
    // A body may hold just the fields to change. Cast, tags and the active flag are not among them
    // and go through the routes further down.
    body: () => seriesWriteSchema.partial(),
    responses: responses.untypedOrFailed,
  },
  upsertSeriesLocalization: {
    summary: 'Creates or replaces a language version of a series',
    method: 'POST',
    path: '/:seriesId/localization/:lang',
    // The path supplies the language as lang, which is why the body's schema has no language
    // field.
    pathParams: () => seriesPathParams.extend({ lang: language }),
    body: () => seriesLocalizationSchema,
    responses: responses.untyped,
  },
  publish: {
    summary: 'Publishes or withdraws a series and its language versions',
    method: 'PUT',
    path: '/:seriesId/publish',
    pathParams: () => seriesPathParams,
    // Both flags are coerced by truthiness, so 1 counts as true, and 0 or null as false. The map
    // is optional as a whole, which differs from sending a map that lacks some languages.
    body: () =>
      z.object({
        isActive: z.coerce.boolean<boolean>(),
        /** Whether the series is active in each language. Missing languages are deactivated. */
        localizationActiveMap: z.record(language, z.coerce.boolean<boolean>()).optional(),
      }),
    responses: responses.untypedOrFailed,
  },
  updateCastInSeries: {
    summary: 'Sets the cast of a series',
    method: 'PUT',
    path: '/:seriesId/cast',
    pathParams: () => seriesPathParams,
    // Carries the full cast with a role for each member. The role is required, its description is
    // not.
    body: () =>
      z.object({
        schemaVersion: z.number(),
        slug: z.string(),
        cast: z.array(z.object({ id: z.number(), role: z.string(), roleDescription: z.string().optional() })),
      }),
    responses: { 201: 'OK' },
  },
  getVariantTags: {
    summary: "Gets the series' variants with their tags, which would take over a change",
    method: 'GET',
    path: '/:seriesId/variant-tags',
    pathParams: () => seriesPathParams,
    responses: responses.untyped,
  },
  updateTagsInSeries: {
    summary: 'Sets the tags of a series',
    method: 'PUT',
    path: '/:seriesId/tags',
    pathParams: () => seriesPathParams,
    // Tags are named by id alone. The slug and schema version travel in the body beside the list,
    // as they do for the cast.
    body: () =>
      z.object({
        schemaVersion: z.number(),
        slug: z.string(),
        tags: z.array(z.object({ id: z.number() })),
      }),
    responses: { 201: 'OK' },
  },
} as const satisfies Routes

/**
 * All route groups share one set of keys. A key used in two groups would be silently replaced by
 * the later spread, so route names must be unique across the four.
 */
export const seriesRouter = c.router(
  { ...seriesRoutes, ...branchRoutes, ...episodeRoutes, ...metadataTestRoutes },
  { pathPrefix: '/series' },
)
