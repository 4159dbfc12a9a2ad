/*
 * Checks which values the contract's schemas accept, what parsing turns them into, and which error
 * messages they give. Each test case names its schema by a text path; `findSchema` looks it up
 * among the routes of both routers or among the exported schemas, and `read` parses the value.
 * Three tables drive the tests: accepted values, rejected values, and values whose message
 * matters. The constants between them are base values that the cases spread and then change in one
 * or two places.
 */
import type { z } from 'zod'
import { type LazySchema, listRoutes } from '../builder'
import { morvelaTVSupportedLanguageCodes } from '../languageCodes'
import { acquisitionSurveyPayloadSchema } from '../records/acquisitionSurvey'
import { unleashEvent } from './flagService/event'
import { featureFlagDetailsEnvironmentSchema, featureFlagEnvironmentSchema } from './flagService/flags'
import {
  featureFlagStrategiesSchema,
  milestoneStrategy,
  releasePlanSchema,
  strategySegmentSchema,
} from './flagService/strategies'
import { ffmpegFlagsSchema } from './isquel/ffmpegFlags'
import { PushNotificationPayload } from './isquel/pushNotification'
import { SeriesSchema } from './isquel/recommendations'
import { MetadataAbTestVariant } from './isquel/seriesTests'
import * as root from './root'
import { transferHistoryEntry } from './server/admin'
import { appAttributionSchema, unleashContextProperties } from './web/records'
import { qnvWebRouter } from './web/webRouter'

/**
 * The keys are the names that test cases use, so a schema that `root` doesn't export must be added
 * here before a case can name it. Spreading `root` also brings in its routers, which is why the
 * values are unknown.
 */
const schemas: Record<string, unknown> = {
  ...root,
  acquisitionSurveyPayloadSchema,
  appAttributionSchema,
  featureFlagDetailsEnvironmentSchema,
  featureFlagEnvironmentSchema,
  featureFlagStrategiesSchema,
  ffmpegFlagsSchema,
  MetadataAbTestVariant,
  milestoneStrategy,
  PushNotificationPayload,
  releasePlanSchema,
  SeriesSchema,
  strategySegmentSchema,
  transferHistoryEntry,
  unleashContextProperties,
  unleashEvent,
}
/**
 * Keys are dotted route names such as `isq.shelves.update`. If both routers had a route of the
 * same name, the one from `qnvWebRouter` would win, as it is inserted later.
 */
const routes = new Map(
  [root.rootRouter, qnvWebRouter]
    .flatMap((router) => listRoutes(router))
    .map(({ name, route }) => [name, route]),
)

/**
 * Finds a schema by the path in a test case: the name of a schema or of its field, or a part of a route, such as
 * `isq.tags.upload body`.
 */
function findSchema(path: string): z.ZodType {
  // The space decides the kind of path: 'isq.tags.upload body' gives a route name and a part,
  // while 'milestoneStrategy.variants' gives no part and falls through to the exported schemas.
  const [name = '', part] = path.split(' ')
  if (part) {
    // Route parts are functions, so the schema exists only after this call. A misspelled route
    // throws here, and a misspelled part gives undefined, on which `read` throws; neither can pass
    // for a rejection.
    return (routes.get(name) as unknown as Record<string, LazySchema>)[part]?.() as z.ZodType
  }
  const [schema = '', field] = path.split('.')
  // Taking one field from the object's shape lets a case test that field without building a whole
  // valid object.
  return (field ? (schemas[schema] as z.ZodObject).shape[field] : schemas[schema]) as z.ZodType
}

/**
 * A unique symbol can't equal parsed data. Null or undefined wouldn't do, since some schemas
 * accept those as values.
 */
const rejected = Symbol('rejected')
/**
 * Returns the parsed data, not the input, so that defaults, coercions and dropped keys show up in
 * the comparison.
 */
const read = (schema: z.ZodType, value: unknown) => {
  const result = schema.safeParse(value)
  return result.success ? result.data : rejected
}
/**
 * Used to exceed length limits with entries that are valid by themselves, so that only the count
 * can cause the rejection.
 */
const many = (count: number, value: unknown) => Array(count).fill(value)

const uuid = '6f1c2f0e-5a55-4d5e-8f5c-6a3a0f8a3c11'
const url = 'https://example.com/a.webp'
/**
 * The same instant is passed as text and as milliseconds, to show that both end up as an equal
 * `Date`.
 */
const time = '2030-01-02T12:00:00.000Z'
const film = { seriesId: 1, orientation: 'vertical' }
/**
 * One name for each supported language, which is what a tag in an upload must have.
 */
const names = Object.fromEntries(morvelaTVSupportedLanguageCodes.map((code) => [code, 'n']))
/**
 * Drops exactly one language. The rejection case depends on `nl` being a supported code; otherwise
 * this would equal `names`.
 */
const { nl: _, ...tooFewNames } = names
/**
 * The gender is case-sensitive: a case below changes it to 'male' and expects a rejection.
 */
const member = { firstName: 'A', lastName: 'B', roles: [], slugs: [], gender: 'Male' }
const grant = { userId: 'u', coins: 1, notes: 'n' }
const notice = { userId: 'u', seriesId: 12, timesSent: 1 }
/**
 * `shelveOrder` must be text: '1.5' passes and the number 1.5 fails.
 */
const series = { title: 't', coverUrl: 'c', summary: 's', shelveOrder: '1.5', slug: 'a-series' }
/**
 * Incomplete on purpose: it is rejected until a case adds `titleTranslations`.
 */
const shelf = { slug: 's', internalName: 'n' }
const entry = { content: 'c', language: 'en', group: 1, notificationType: 'teaser' }
/**
 * Has no series id of either kind, so each case adds one. With both `seriesId` and
 * `seriesLocalizationId`, the parsed result keeps only `seriesId`.
 */
const crm = {
  language: 'en',
  notifications: [],
  emailReasons: [],
  emailMiscs: [],
  releaseHeaders: [],
  releaseBodies: [],
  sequelHeader: entry,
  sequelBody: entry,
  teaser: entry,
  deepLink: entry,
  emailSubject: entry,
  emailPreheader: entry,
  emailTitle: entry,
  emailBody: entry,
}
/**
 * Not valid alone, because 'aac' needs an audio bitrate in `ba`. Cases either add `ba`, where even
 * an empty string counts, or switch `ca` to 'copy', which needs none.
 */
const flags = { preset: 'p5', crf: 23, ca: 'aac' }
const push = { title: 't', body: 'b', language: 'en', os: 'all', scheduledForTZMode: 'user', mode: 'mass' }
/**
 * Sits on the upper bound of `chance` and has the emptiest `overrides` allowed.
 */
const variant = { uid: 'v', name: 'n', overrides: {}, chance: 100 }
const transfer = { id: 1, sourceUserId: 'a', targetUserId: 'b', trigger: 't', createdAt: new Date(time) }
const event = { id: 0, createdAt: Date.parse(time), type: 'feature-created', createdBy: 'me' }
/**
 * Lacks `userAgeInDays` and is rejected as it stands. The field must be text: '3' passes and the
 * number 3 fails.
 */
const context = {
  os: 'o',
  appVersion: '1',
  country: 'DE',
  language: 'de',
  userCreationDate_YYYYMMDDhhmmss: '2',
}

// A row with two entries expects the value back unchanged; a third entry gives the expected
// result. Flags sent as text are read differently by route, and the rows pin this down: 'false'
// becomes true for `publish` and `getEpisodes` but false for `createBranch`, and 'True' becomes
// false for `deprecateBranch`. For `updateEpisodeSubtitles`, an episode number displaces the
// episode id when both are sent.
test.each<[path: string, value: unknown, result?: unknown]>([
  ['isq.shelves.update body', {}],
  ['isq.shelves.setDefaultOrder body', ['2', 1], [2, 1]],
  ['isq.puzzleImages.list query', {}, { page: 1, limit: 50 }],
  ['isq.puzzleImages.deactivate body', undefined],
  ['isq.puzzleImages.deactivate body', { a: 1 }, {}],
  [
    'isq.varnithJobs.createBranchDownloadJobToken body',
    { branchId: 1, includeVideo: false },
    { branchId: 1, includeAudio: true, includeVideo: false },
  ],
  [
    'isq.tags.upload body',
    { tags: [names], tagSeries: [] },
    { tags: [names], tagSeries: [], mode: 'replace' },
  ],
  ['isq.cast.upload body', [member]],
  ['isq.episodeSplitting.saveBranchId body', { ...film, branchId: null }],
  ['isq.episodeSplitting.saveStartingEpisodeNumber body', { ...film, startingEpisodeNumber: 0 }],
  ['isq.episodeSplitting.saveSplits body', { ...film, splits: [] }],
  ['isq.series.publish body', { isActive: 'false' }, { isActive: true }],
  ['isq.series.getEpisodes query', {}],
  ['isq.series.getEpisodes query', { includeDeprecateEpisodes: 'false' }, { includeDeprecateEpisodes: true }],
  ['isq.series.createBranch query', { includeSubtitles: 'false' }, { includeSubtitles: false }],
  ['isq.series.deprecateBranch query', { deprecateV0Episodes: 'True' }, { deprecateV0Episodes: false }],
  ['isq.series.updateEpisodeSubtitles query', { episodeId: '7', episodeNumber: '3' }, { episodeNumber: 3 }],
  ['isq.series.updateEpisodeSubtitles query', { episodeId: '7' }, { episodeId: 7 }],
  ['isq.series.updateEpisodesPrices body', { from: 0, to: 1, cost: 10_000 }],
  ['isq.series.updateEpisode body', { title: 't', number: 3 }, { title: 't' }],
  ['isq.series.overwriteMetadataAbTestVariant body', {}],
  ['v1.admin.grantCoins body', { ...grant, coins: 1.5 }],
  ['v1.admin.addUserEmbeddings body', [{ userId: 'u', embeddings: null }]],
  [
    'v1.admin.addSeriesEmbeddings body',
    [{ seriesId: '12', embeddings: [1] }],
    [{ seriesId: 12, embeddings: [1] }],
  ],
  [
    'v1.admin.upsertIterableRecommendationNotifications body',
    [{ ...notice, earliestSentAt: time, latestSentAt: Date.parse(time) }],
    [{ ...notice, earliestSentAt: new Date(time), latestSentAt: new Date(time) }],
  ],
  ['v1.unleash.admin.getFlags query', { includeReleaseFlags: 'true' }, {}],
  ['unlock.unlock pathParams', { seriesId: '12', episodeId: '3' }, { seriesId: 12, episodeId: 3 }],
  ['persist.wallet body', { coins: 0 }],
  ['persist.subscribeToMarketingEmails body', {}],
  ['seriesWriteSchema', series],
  [
    'shelfWriteSchema',
    { ...shelf, titleTranslations: { en: 'a', da: 'b' } },
    { ...shelf, titleTranslations: { en: 'a' } },
  ],
  ['episodeSubtitlesSchema', {}],
  ['SeriesWithCRMNotificationsSchema', {}],
  [
    'SeriesOrLocalizedSeriesWithCRMNotificationsSchema',
    { ...crm, seriesLocalizationId: '2' },
    { ...crm, seriesLocalizationId: 2 },
  ],
  [
    'SeriesOrLocalizedSeriesWithCRMNotificationsSchema',
    { ...crm, seriesId: 1, seriesLocalizationId: 2 },
    { ...crm, seriesId: 1 },
  ],
  [
    'SeriesSchema',
    { ...series, id: '4', language: 'da', createdAt: time, updatedAt: time },
    { ...series, id: 4, language: 'da', createdAt: time, updatedAt: time },
  ],
  ['ffmpegFlagsSchema', { ...flags, ba: '' }],
  ['ffmpegFlagsSchema', { ...flags, ba: '128k' }],
  ['ffmpegFlagsSchema', { ...flags, ca: 'copy', crf: 22.5 }],
  ['PushNotificationPayload', { ...push, scheduledFor: '2030-01-02 03:04' }],
  ['MetadataAbTestVariant', variant],
  ['transferHistoryEntry', transfer],
  ['transferHistoryEntry', { ...transfer, result: null }],
  ['milestoneStrategy.variants', null],
  ['featureFlagEnvironmentSchema.variantCount', '2'],
  ['featureFlagDetailsEnvironmentSchema.variantCount', 2],
  ['unleashEvent', event, { ...event, createdAt: new Date(time) }],
  ['appAttributionSchema', { adid: '' }],
  ['unleashContextProperties', { ...context, userAgeInDays: '3' }],
])('%s accepts %j', (path, value, result = value) => {
  // `toEqual` ignores keys whose value is undefined, so a row needs to list just the defined ones.
  expect(read(findSchema(path), value)).toEqual(result)
})

// Many rows stand just outside a limit whose inner side is accepted above: a cost of 10,001 fails
// where 10,000 passes, and `to: 0` fails where `to: 1` passes with the same `from`.
test.each<[path: string, value: unknown]>([
  ['isq.shelves.setDefaultOrder body', [-1]],
  ['isq.puzzleImages.list query', { page: '0' }],
  ['isq.puzzleImages.list query', { limit: '0' }],
  ['isq.puzzleImages.list query', { limit: '101' }],
  ['isq.puzzleImages.create body', { imageUrls: [] }],
  ['isq.puzzleImages.create body', { imageUrls: many(51, url) }],
  ['isq.puzzleImages.create body', { imageUrls: ['no address'] }],
  ['isq.puzzleImages.bulkDeactivate body', { ids: many(101, uuid) }],
  ['isq.puzzleImages.bulkDeactivate body', { ids: ['1'] }],
  ['isq.tags.upload body', { tags: [tooFewNames], tagSeries: [] }],
  ['isq.tags.upload body', { tags: [{ ...names, slug: 's' }], tagSeries: [] }],
  ['isq.cast.upload body', [{ ...member, gender: 'male' }]],
  ['isq.cast.update body', { id: 1, firstName: 'A', lastName: 'B' }],
  ['isq.episodeSplitting.saveBranchId body', { ...film, branchId: 0 }],
  ['isq.episodeSplitting.saveStartingEpisodeNumber body', { ...film, startingEpisodeNumber: 1.5 }],
  ['isq.episodeSplitting.retryJob body', { ...film, episodeNumber: 1, endTimestamp: '1' }],
  ['isq.series.publish body', {}],
  ['isq.series.publish body', { isActive: false, localizationActiveMap: { da: true } }],
  ['isq.series.createBranch query', { includeSubtitles: '1' }],
  ['isq.series.updateEpisodeSubtitles query', {}],
  ['isq.series.updateEpisodesPrices body', { from: 0, to: 0, cost: 0 }],
  ['isq.series.updateEpisodesPrices body', { from: 0, to: 1, cost: 10_001 }],
  ['isq.series.applyMetadataAbTestWinnerOverrides body', undefined],
  ['v1.admin.grantCoins body', { ...grant, coins: 0 }],
  ['v1.admin.grantCoins body', { ...grant, notes: '' }],
  ['v1.admin.grantCoinsEnMass body', { ...grant, userIds: ['u'] }],
  ['v1.admin.addUserEmbeddings body', [{ userId: 'u' }]],
  ['v1.seriesMetrics.getShareCount pathParams', { seriesId: '-1' }],
  ['user.setAuth headers', {}],
  ['persist.wallet body', {}],
  ['seriesWriteSchema', { ...series, shelveOrder: 1.5 }],
  ['shelfWriteSchema', shelf],
  ['episodeSubtitlesSchema', { en: 'a', da: 'b' }],
  ['MetadataAbTestVariant', { ...variant, chance: 100.5 }],
  ['MetadataAbTestVariant', { ...variant, overrides: { title: '' } }],
  ['MetadataAbTestVariant', { ...variant, overrides: undefined }],
  ['featureFlagStrategiesSchema.variants', null],
  ['featureFlagEnvironmentSchema.variantCount', 2],
  ['featureFlagDetailsEnvironmentSchema.variantCount', '2'],
  ['releasePlanSchema.discriminator', 'template'],
  ['strategySegmentSchema.id', 1.5],
  ['unleashEvent', { ...event, type: 'feature-lost' }],
  ['acquisitionSurveyPayloadSchema', { options: [] }],
  ['unleashContextProperties', context],
  ['unleashContextProperties', { ...context, userAgeInDays: 3 }],
])('%s rejects %j', (path, value) => {
  expect(read(findSchema(path), value)).toBe(rejected)
})

// The `crf` rows set `ca` to 'copy' so that the missing bitrate plays no part in the result. Valid
// values for `crf` run from 0 to 51, hence -1 and 52. The dates show that a space, not a 'T', must
// separate date and time, and that month and day need two digits.
test.each<[path: string, value: unknown, field: string, message: string]>([
  [
    'ffmpegFlagsSchema',
    flags,
    'ba',
    'Audio bitrate (b:a) is required when using "aac" or "mp3" audio codec (c:a).',
  ],
  ['ffmpegFlagsSchema', { ...flags, ca: 'copy', crf: -1 }, 'crf', 'Must be 0 or greater.'],
  ['ffmpegFlagsSchema', { ...flags, ca: 'copy', crf: 52 }, 'crf', 'Must be 51 or lower.'],
  [
    'PushNotificationPayload',
    { ...push, scheduledFor: '2030-01-02T03:04' },
    'scheduledFor',
    'Invalid format',
  ],
  ['PushNotificationPayload', { ...push, scheduledFor: '2030-1-2 03:04' }, 'scheduledFor', 'Invalid format'],
])('%s returns an error message for %j', (path, value, field, message) => {
  // Arrays must match in length, so each value has to cause exactly one issue. If the value were
  // accepted, `issues` would be undefined and the test would fail.
  expect(findSchema(path).safeParse(value).error?.issues).toMatchObject([{ path: [field], message }])
})
