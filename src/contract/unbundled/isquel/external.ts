/*
 * Declares the routes under /external-services, which let other services update a series' CRM
 * texts and read or localize a series. The localization routes form a nested router with its own
 * prefix. Both of them name the series in the query, not in the path.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { seriesLocalizationSelect, seriesSelect } from '../../database/series'
import { languageCodesSchema } from '../../languageCodesSchema'
import { message, responses } from '../responses'
import { SeriesWithCRMNotificationsSchema, seriesLocalizationSchema } from './contentSchemas'

/**
 * Query values are text, so "12" is coerced to 12, while "abc" becomes NaN and fails. The type
 * argument makes callers pass a number.
 */
const seriesQuery = z.object({ seriesId: z.coerce.number<number>() })

/**
 * Both routes share the path "/" and are told apart by method alone.
 */
const localizationAutomationRouter = c.router(
  {
    updateSeriesLocalization: {
      summary: 'Writes one language version of a series, with its cast and tags',
      method: 'PATCH',
      path: '/',
      query: () => seriesQuery.extend({ language: languageCodesSchema }),
      // The base schema leaves out cast and tags. They are added back here as required objects
      // that wrap lists of ids.
      body: () =>
        seriesLocalizationSchema.extend({
          castMembers: z.object({ castMemberIds: z.array(z.number()) }),
          tags: z.object({ tagIds: z.array(z.number()) }),
        }),
      responses: { 200: () => seriesLocalizationSelect, 404: message },
    },
    getSeries: {
      summary: 'Gets a series',
      method: 'GET',
      path: '/',
      query: () => seriesQuery,
      responses: { 200: () => seriesSelect, 404: message },
    },
  },
  { pathPrefix: '/localization-automation' },
)

export const externalRouter = c.router(
  {
    updateNotificationsContent: {
      summary: "Sets the CRM's texts of a series",
      method: 'PATCH',
      path: '/update-crm-content',
      // Every top-level field of this schema is optional, even seriesId.
      body: () => SeriesWithCRMNotificationsSchema,
      responses: responses.untypedOrFailed,
    },
    localizationAutomation: localizationAutomationRouter,
  },
  { pathPrefix: '/external-services' },
)
