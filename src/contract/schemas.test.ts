/*
 * Runs zod schemas of the contract against sample input and checks what they accept, what they
 * turn it into and what they reject. Two tables drive the first two tests: an accepted row has a
 * schema, an input and the expected result, a rejected row only a schema and an input. Several
 * rows use the shared valid bodies below, either whole or as a copy with one field changed. The
 * last test compares the device body with the device table, in its types as well as its keys.
 */
import type { z } from 'zod'
import { appRouter } from './appRouter'
import { userDeviceInsert } from './database/users'
import { deepPrimaryType, primaryType } from './jsonValues'
import { SeriesProgressBody } from './records/progressBody'
import { StartCountdownBody, UnlockEpisodeBody } from './records/unlock'
import { UserDeviceBody } from './records/userDevice'

const { v1, v2, v3, v4, v5 } = appRouter.routes
/**
 * Routes hold their schemas behind functions, so the call is needed to get the schema itself.
 */
const seriesLookup = v2.routes.series.routes.details.query()
const playlist = v4.routes.series.routes.seriesPlaylist.query()
const seriesPath = v4.routes.series.routes.seriesPlaylist.pathParams()
/**
 * The null counts as an answer here: the body passes with it, but a row below shows that undefined
 * in the same field is rejected.
 */
const countdown = {
  clientExpectedEndTime: '2030-01-02T03:04:05.000Z',
  seriesSlug: 'a-series',
  episodeId: 7,
  episodeNumber: 3,
  branchId: 1,
  branchName: 'main',
  overrideTestWaitTimerMetadataVariant: null,
  userTimezoneOffset: -120,
  isDevOverride: false,
}
/**
 * The cost of 0 is the lowest valid price. The row with -1 tests the other side of that limit.
 */
const unlock = {
  deviceUnixTime: 1,
  branchId: 1,
  branchName: 'main',
  episodeNumber: 3,
  cost: 0,
  autoUnlocked: false,
  autoUnlockNextEpisode: true,
}
/**
 * Position 0 and episode number 0 must pass, so a check that treats zero as missing would break
 * this row.
 */
const progress = {
  branchId: 1,
  branchName: 'main',
  currentEpisodeId: 7,
  currentPosition: 0,
  currentEpisodeNumber: 0,
  seriesSlug: 'a-series',
}

// Path and query values arrive as text, so '12' must become 12. For includeEpisodeDurations, even
// the text 'false' is read as true, and only leaving the parameter out keeps it unset.
test.each<[string, z.ZodType, unknown, unknown]>([
  ['a number in a path', seriesPath, { seriesId: '12' }, { seriesId: 12 }],
  ['a series by its id', seriesLookup, { seriesId: '12' }, { seriesId: 12 }],
  ['a series by its slug', seriesLookup, { slug: 'a-series' }, { slug: 'a-series' }],
  ['any string as true', playlist, { includeEpisodeDurations: 'false' }, { includeEpisodeDurations: true }],
  ['a missing boolean', playlist, {}, {}],
  ['a free unlock', UnlockEpisodeBody, unlock, unlock],
  [
    'a time as a string',
    StartCountdownBody,
    countdown,
    { ...countdown, clientExpectedEndTime: new Date(countdown.clientExpectedEndTime) },
  ],
  [
    'a branch id as a string',
    v5.routes.series.routes.migrateToBranch.body(),
    { branchId: '4' },
    { branchId: 4 },
  ],
  ['progress at the start', SeriesProgressBody, progress, progress],
  ['a device with only an id', UserDeviceBody, { deviceId: 'd' }, { deviceId: 'd' }],
  [
    'a device without the columns that only the service writes',
    UserDeviceBody,
    { deviceId: 'd', id: 5, userId: 'u' },
    { deviceId: 'd' },
  ],
  ['a list of single values', primaryType, ['a', 1, true], ['a', 1, true]],
  ['nested maps', deepPrimaryType, { a: { b: { c: 1 } } }, { a: { b: { c: 1 } } }],
])('accepts %s', (_, schema, value, read) => {
  // An invalid value makes parse throw, which fails the row with zod's error. Since toEqual also
  // fails on extra keys with a value, the row with id and userId proves that both are dropped.
  expect(schema.parse(value)).toEqual(read)
})

// A row should break just one rule. Setting a field to undefined in a copy stands for leaving it
// out.
test.each<[string, z.ZodType, unknown]>([
  ['a negative number in a path', seriesPath, { seriesId: '-1' }],
  ['a word in place of a number', seriesPath, { seriesId: 'abc' }],
  ['a series with id and slug', seriesLookup, { seriesId: '12', slug: 'a-series' }],
  ['a series without id and slug', seriesLookup, {}],
  ['an unknown language', v4.routes.discovery.routes.shelf.query(), { slug: 's', language: 'da' }],
  ['an empty developer password', v1.routes.devMenu.routes.unlock.body(), { password: '' }],
  ['an unlock without the device clock', UnlockEpisodeBody, { ...unlock, deviceUnixTime: undefined }],
  ['a negative price', UnlockEpisodeBody, { ...unlock, cost: -1 }],
  [
    'a countdown without the override',
    StartCountdownBody,
    { ...countdown, overrideTestWaitTimerMetadataVariant: undefined },
  ],
  [
    'an invalid e-mail address',
    v3.routes.user.routes.handleEmailVerification.body(),
    { resend: true, email: 'x' },
  ],
  ['a device without its id', UserDeviceBody, { osName: 'iOS' }],
  ['a map of maps as a single value', primaryType, { a: { b: 1 } }],
  ['a string as a map', deepPrimaryType, 'a'],
])('rejects %s', (_, schema, value) => {
  // Only the failure is checked, not its reason, so a row with a second mistake would still pass
  // after the rule it names is gone.
  expect(schema.safeParse(value).success).toBe(false)
})

type DeviceColumns = Omit<z.output<typeof userDeviceInsert>, 'id' | 'userId' | 'createdAt' | 'updatedAt'>
/**
 * Compares both directions at once, A with B and B with A. If B has a column that A lacks, A
 * doesn't extend B and the result is false. The tuples also keep a union from being split into its
 * members.
 */
type Same<A, B> = [A, B] extends [B, A] ? true : false

test('the body of a device has the same columns as its table', () => {
  // This line doesn't compile if the types differ.
  const sameValues: Same<Required<z.output<typeof UserDeviceBody>>, Required<DeviceColumns>> = true
  // These four names must match the ones left out of DeviceColumns, or the type check and the key
  // check cover different columns.
  const columns = userDeviceInsert.omit({ id: true, userId: true, createdAt: true, updatedAt: true })

  // The keys are compared as arrays, so both schemas must list their columns in the same order.
  // This check also works where the tests run without type checking.
  expect(sameValues && Object.keys(UserDeviceBody.shape)).toEqual(Object.keys(columns.shape))
})
