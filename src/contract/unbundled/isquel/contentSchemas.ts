/*
 * Derives the schemas for content writes from the insert and select schemas of the database
 * tables, which keeps both in step. Most are built by leaving fields out, so a field newly added
 * to an insert schema becomes writable here unless it is also listed in the omit call. The
 * promotion schema picks its fields instead and needs new ones named. The notification texts are
 * then combined into larger bodies for the CRM routes, which the series and external routers use.
 */
import { z } from 'zod'
import { branchInsert, episodeInsert } from '../../database/episodes'
import { notificationTextInsert } from '../../database/notificationTexts'
import { seriesInsert, seriesLocalizationInsert } from '../../database/series'
import { contentPromotionInsert, shelfInsert } from '../../database/shelves'
import { idParam, language } from '../../values'
import { columns, perLanguage } from '../derive'

// Schemas for the data that content tools write, based on the database tables.

export { branchSelect as branchSelectSchema } from '../../database/episodes'
export { seriesSelect as seriesSelectSchema } from '../../database/series'
export {
  contentPromotionSelect as contentPromotionSchema,
  seriesShelfInsert as seriesShelfWriteSchema,
} from '../../database/shelves'

/**
 * The fields left out cannot be set through the create and update routes for a series. Cast and
 * tags have their own routes in the series router.
 */
export const seriesWriteSchema = seriesInsert.omit(
  columns(
    'id',
    'isActive',
    'createdAt',
    'updatedAt',
    'aiUpdatedAt',
    'releasedAt',
    'successRate',
    'castMembers',
    'branchAllocationSet',
    'branchDistributions',
    'tags',
  ),
)
/**
 * The series and language are left out because the routes take them from the path or the query,
 * not from the body.
 */
export const seriesLocalizationSchema = seriesLocalizationInsert.omit(
  columns('id', 'language', 'seriesId', 'createdAt', 'updatedAt', 'castMembers', 'tags'),
)

/**
 * Adds an optional fromBranchId on top of the table's fields, which names the source when a branch
 * starts as a copy.
 */
export const branchWriteSchema = branchInsert
  .omit(columns('id', 'seriesId', 'createdAt', 'updatedAt'))
  .extend({ fromBranchId: z.number().optional() })

/**
 * The series and branch are left out, as the episode routes carry them in the URL. The flavors may
 * be a list, null or absent.
 */
export const episodeWriteSchema = episodeInsert
  .omit(columns('id', 'seriesId', 'branchId', 'createdAt', 'updatedAt'))
  .extend({ episodeFlavors: z.array(z.string()).nullish() })
/**
 * A partial record lets a body name just some languages. A plain z.record with enum keys would
 * demand a value for each of them.
 */
export const episodeSubtitlesSchema = z.partialRecord(language, z.string())

/**
 * The title translations object itself is required, but the string schema given for its languages
 * is optional, so a language may lack a title.
 */
export const shelfWriteSchema = shelfInsert.extend({
  titleTranslations: z.object(perLanguage(z.string().optional())),
})

/**
 * Picks three fields by name and adds the language with the contract's own schema.
 */
export const contentPromotionWriteSchema = contentPromotionInsert
  .pick(columns('userType', 'platformType', 'seriesId'))
  .extend({ language })

/**
 * Drops the id and the timestamps, leaving the text's content fields for the client to send.
 */
export const notificationTextSchema = notificationTextInsert.omit(
  columns('id', 'createdAt', 'updatedAt', 'deletedAt', 'aiUpdatedAt'),
)
/**
 * Keeps each header together with its body, so the two cannot end up in lists of different length.
 */
export const notificationsSchema = z.array(
  z.object({ header: notificationTextSchema, body: notificationTextSchema }),
)

/** Texts for e-mails and notifications about a series, in one language. */
export const fullNotificationsSchema = z.object({
  language,
  notifications: notificationsSchema,
  sequelHeader: notificationTextSchema,
  sequelBody: notificationTextSchema,
  teaser: notificationTextSchema,
  emailSubject: notificationTextSchema,
  emailPreheader: notificationTextSchema,
  emailTitle: notificationTextSchema,
  emailBody: notificationTextSchema,
  emailReasons: z.array(notificationTextSchema),
  emailMiscs: z.array(notificationTextSchema),
  deepLink: notificationTextSchema,
  releaseHeaders: z.array(notificationTextSchema),
  releaseBodies: z.array(notificationTextSchema),
})

/**
 * The partial call comes last so that it covers the notification fields, the series id and the
 * series fields alike. It works on the top level only: an empty object passes, but a notifications
 * entry that is sent still needs both header and body.
 */
export const SeriesWithCRMNotificationsSchema = fullNotificationsSchema
  .extend({ seriesId: idParam, ...seriesWriteSchema.shape })
  .partial()

/**
 * The members are tried in order and the first match wins. A body with both ids therefore parses
 * as a series, and seriesLocalizationId is dropped from the result. A body with neither id fails.
 */
export const SeriesOrLocalizedSeriesWithCRMNotificationsSchema = z.union([
  fullNotificationsSchema.extend({ seriesId: idParam }),
  fullNotificationsSchema.extend({ seriesLocalizationId: idParam }),
])
