/** @jest-environment node */
import { sql } from 'drizzle-orm'
import fastify from 'fastify'
import { recommendationUserStore } from '@/contract/database/recommendations'
import { streak } from '@/contract/database/streaks'
import { coinsPurchase } from '@/contract/database/wallet'
import type { RewardEntry } from '@/contract/records/rewards'
import { addBonus, addCoins } from '../coins/wallet'
import { serveContract } from '../contractServer'
import { openForTests, type TestDatabase } from '../database/openForTests'
import { handleErrors } from '../http/errorHandler'
import { createFlags } from '../otherServices/flags'
import { createOutbox } from '../outbox'
import type { Accounts } from '../signIn/accounts'
import type { PasswordResets } from '../signIn/passwordResets'
import { createDeletions } from '../viewers/deletion'
import { handlers } from './all'

// Ten minutes, for the hooks as well as the tests, because `beforeAll` has to open a database
// first.
jest.setTimeout(600_000)

/**
 * The service's clock stands still at noon UTC. All expected times below are calculated from it,
 * such as 15:00 for a countdown of three hours.
 */
const now = new Date('2026-12-01T12:00:00Z')
/**
 * Decodes the middle part of a token, without looking at a signature. A token without that part
 * gives an empty string, on which `JSON.parse` throws.
 */
const readPayload = (token: string) =>
  JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString())
const server = fastify()
/**
 * Kept outside the service object so that the deletion test can make it fail once and check which
 * accounts it was called with.
 */
const deleteAccounts = jest.fn()
const flags = createFlags()
/**
 * All tests share this database and nothing empties it between them. Each test therefore uses
 * viewer ids of its own; reusing one would bring along its coins, claims or progress.
 */
let test: TestDatabase
let address: string

// The service runs without the sign-in emulator. A mock accepts every ID token.
beforeAll(async () => {
  test = await openForTests()
  handleErrors(server)
  const service = {
    url: 'http://service',
    database: test.db,
    catalogue: test.catalogue,
    accounts: {
      projectId: 'p',
      // The `sub` that a test passes to `createClient` comes back here as the account's id, so no
      // account has to be created first.
      findByToken: async (token: string) => ({ localId: readPayload(token).sub }),
      findById: async () => ({}),
      delete: deleteAccounts,
    } as unknown as Accounts,
    flags,
    outbox: createOutbox(),
    passwordResets: {} as PasswordResets,
    viewers: new Map(),
    deletions: createDeletions(),
    now: () => now,
    // Clients become developers by sending this code in the `dev-password` header. The developer
    // menu's test sends it in the body instead.
    isDeveloperCode: async (code: unknown) => code === 'open sesame',
  }
  serveContract(server, service, handlers)
  // Port 0 lets the operating system choose a free port. The returned address contains it, so the
  // clients must wait for this value.
  address = await server.listen({ host: '127.0.0.1', port: 0 })
})
afterAll(async () => {
  // The server stops first, so that no request is still running when its database closes.
  await server.close()
  await test.close()
})

/**
 * Returns a function that sends requests as one viewer. The token has an empty header and an empty
 * signature, but keeps both dots, because `readPayload` takes the part between them. `exp` is in
 * milliseconds although JWTs count seconds, so it lies far in the future. The extra headers are
 * spread last and can replace the default ones.
 */
function createClient(sub: string, headers: Record<string, string> = {}) {
  const claims = { iss: 'https://securetoken.google.com/p', aud: 'p', sub, exp: Date.now(), firebase: {} }
  const token = `.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.`
  return async (route: string, body?: object) => {
    // A route is written as the method and the path with one space between them, such as `GET
    // /v1/rewards`. A second space would cut off the rest of the path.
    const [method, path] = route.split(' ')
    const response = await fetch(`${address}/api/qnv${path}`, {
      method,
      headers: {
        'user-id': sub,
        authorization: `Bearer ${token}`,
        ...(body && { 'content-type': 'application/json' }),
        ...headers,
      },
      body: JSON.stringify(body),
    })
    // Read as text first because a 204 has no body, and parsing an empty string as JSON would
    // throw. Such a response gets the body `''`.
    const text = await response.text()
    return { status: response.status, body: text && JSON.parse(text) }
  }
}
const ok = (body: unknown) => ({ status: 200, body })

it('starts a countdown, unlocks an episode, and stores the choice to unlock automatically', async () => {
  const call = createClient('viewer')
  const { id: seriesId, branches } = test.findSeries('collateral_heart_qnv')
  const [branch] = branches
  // The index matches `episodeNumber: 5` below. The seed gives this series four free episodes, so
  // the fifth is the first locked one, and it costs 50 coins.
  const episodeId = branch?.episodes[5]?.id
  const episodeFields = { branchId: branch?.id, branchName: 'original', episodeNumber: 5 }
  // The body asks for a developer's override, but `call` sends no developer code, so the countdown
  // still takes three hours. Sent by `developer` below, the same body gives a countdown that ends
  // at `now`.
  const countdown = {
    ...episodeFields,
    episodeId,
    seriesSlug: '',
    clientExpectedEndTime: now.toISOString(),
    overrideTestWaitTimerMetadataVariant: null,
    userTimezoneOffset: 0,
    isDevOverride: true,
  }
  const start = `POST /v5/series/${seriesId}/start-countdown`
  const end = { countdownExpiresAtISO: '2026-12-01T15:00:00.000Z' }
  expect(await call(start, countdown)).toEqual({ status: 201, body: end })
  // A second start is a conflict. It returns the end of the running countdown and doesn't extend
  // it.
  expect(await call(start, countdown)).toEqual({ status: 409, body: end })

  const unlock = {
    ...episodeFields,
    cost: 50,
    autoUnlocked: true,
    autoUnlockNextEpisode: false,
    deviceUnixTime: +now,
  }
  const path = `PUT /v5/series/${seriesId}/episode/${episodeId}/unlock`
  // The viewer has no coins yet, so the same request that succeeds below is refused here.
  expect(await call(path, unlock)).toMatchObject({ status: 403 })
  await addCoins({ db: test.db, now, userId: 'viewer' }, 70)
  // `JSON.stringify` drops properties that are undefined, so this request arrives without the
  // device's time.
  expect(await call(path, { ...unlock, deviceUnixTime: undefined })).toMatchObject({ status: 400 })
  expect(await call(path, unlock)).toMatchObject({ status: 200 })
  // 70 coins minus the price of 50 leaves 20. This also shows that the two refused requests before
  // the successful one took nothing.
  expect(await call('GET /v2/profile/wallet')).toEqual(ok({ coinsBalance: 20, bonus: 0 }))
  expect(await call('PUT /v5/series/9999/episode/1/unlock', unlock)).toMatchObject({ status: 404 })
  expect(await call('GET /v1/user/episodes-unlocked?userId=viewer')).toMatchObject(
    ok({ episodesUnlocked: [{ episodeId, cost: 50, autoUnlocked: true, unlockType: 'coins' }] }),
  )
  // The same viewer, now with the developer code. The start succeeds with a 201 where it was a
  // conflict before.
  const developer = createClient('viewer', { 'dev-password': 'open sesame' })
  expect(await developer(start, countdown)).toEqual({
    status: 201,
    body: { countdownExpiresAtISO: now.toISOString() },
  })

  // Starting the countdown has created the viewer's progress, at the locked episode.
  const settings = 'GET /v1/series/auto-unlock-setting?userId=viewer'
  const setting = { seriesId, seriesTitle: 'Collateral Heart', maxEpisodeNumberReached: 5 }
  const settingsWith = (isAutoUnlock: boolean) =>
    ok({ seriesAutoUnlockSettings: [{ ...setting, isAutoUnlock }] })
  expect(await call(settings)).toMatchObject(settingsWith(false))
  const choice = { userId: 'viewer', seriesId, autoUnlock: true }
  expect(await call('POST /v1/series/update-auto-unlock', choice)).toEqual({ status: 201, body: 'Saved' })
  expect(await call(settings)).toMatchObject(settingsWith(true))
  // The series must exist in the catalogue, even though the request only stores a setting.
  expect(await call('POST /v1/series/update-auto-unlock', { ...choice, seriesId: 9999 })).toMatchObject({
    status: 404,
  })
})

it('ignores a variant or a time zone that would end a countdown earlier, except from developers', async () => {
  const { id: seriesId, branches } = test.findSeries('collateral_heart_qnv')
  const [branch] = branches
  // Returns the end of the countdown, or the status if the start was refused, so that one `expect`
  // covers both. `fields` comes last and replaces the defaults.
  const start = async (viewer: string, fields: object, headers?: Record<string, string>) => {
    const { status, body } = await createClient(viewer, headers)(
      `POST /v5/series/${seriesId}/start-countdown`,
      {
        branchId: branch?.id,
        branchName: 'original',
        episodeId: branch?.episodes[5]?.id,
        episodeNumber: 5,
        seriesSlug: '',
        clientExpectedEndTime: now.toISOString(),
        overrideTestWaitTimerMetadataVariant: null,
        userTimezoneOffset: 0,
        isDevOverride: false,
        ...fields,
      },
    )
    return status === 201 ? body.countdownExpiresAtISO : status
  }
  // With this time zone it is 6:45 a.m., so a countdown until 7 a.m. would only take 15 minutes.
  const nearMorning = { userTimezoneOffset: 315 }
  // Offsets count the minutes that local time is behind UTC, as `Date.getTimezoneOffset` does. 315
  // minutes are 5 hours and 15 minutes, so 7:00 local time is 12:15 UTC.
  const atSeven = { ...nearMorning, overrideTestWaitTimerMetadataVariant: 'unlocking_at_7am' }
  // The request's variant is ignored without the developer code, and the usual three hours apply.
  expect(await start('forger', atSeven)).toBe('2026-12-01T15:00:00.000Z')
  expect(await start('chooser', atSeven, { 'dev-password': 'open sesame' })).toBe('2026-12-01T12:15:00.000Z')
  // No time zone has these offsets: -855 is beyond UTC+14, 735 is beyond UTC-12, and 301 isn't a
  // multiple of 15 minutes.
  for (const userTimezoneOffset of [-855, 735, 301]) {
    expect(await start('nowhere', { userTimezoneOffset })).toBe(400)
  }

  // From here on the flag itself selects 7 a.m., so the variant no longer has to come from the
  // request. Only the time zone is still in question.
  flags.set('testWaitTimerMetadata', { variant: 'seven', payload: { type: 'unlocking_at_7am' } })
  const zone = { timezoneOffset: 0, deviceId: 'phone' }
  await createClient('traveller')('POST /v1/user/timezone-offset?userId=traveller', zone)
  // The stored zone is UTC, where it is noon, so the next 7 a.m. is tomorrow. The zone in the
  // request would have ended the countdown at 12:15 today.
  expect(await start('traveller', nearMorning)).toBe('2026-12-02T07:00:00.000Z')
  // A device that is signed out may be anywhere.
  const signedOut = createClient('owner of a new phone')
  // The same stored zone as the traveller's, but `signedOutAt` keeps it from counting. The
  // request's zone is accepted, and the countdown ends after 15 minutes.
  await signedOut('POST /v3/user/save-device-device', { ...zone, signedOutAt: now })
  expect(await start('owner of a new phone', nearMorning)).toBe('2026-12-01T12:15:00.000Z')
  // The flags are shared with the tests below, so the variant must not stay set.
  flags.reset()
})

it('deletes the data of a viewer from all tables', async () => {
  const { db } = test
  const { id: seriesId, branches } = test.findSeries('collateral_heart_qnv')
  const { id: branchId, name: branchName, episodes } = branches[0] ?? { episodes: [] }
  /** Stores data in many tables. The values contain the viewer's id, so that `findTables` can search for it. */
  const createData = async (userId: string) => {
    // All three viewers send this device id. Because it contains "deleted", a row of
    // `remaining-viewer` that still had it would make the last search for "deleted" fail.
    const call = createClient(userId, { 'device-id': 'deleted-phone' })
    const branchFields = { branchId, branchName, seriesSlug: '', currentEpisodeNumber: 1, currentPosition: 0 }
    const progress = { ...branchFields, currentEpisodeId: episodes[1]?.id }
    const mail = { resend: false, email: `${userId}@example.com` }
    // The calls run one after another, because each `await` in the list finishes before the next
    // element is evaluated.
    const responses = [
      await call('POST /v3/user/save-device-device', { deviceId: `${userId}-phone`, adId: `${userId}-ad` }),
      await call(`PUT /v3/series/${seriesId}/progress/update`, progress),
      await call('POST /v2/rewards/claim', { name: 'follow-instagram' }),
      await call('POST /v3/user/handle-email-verification', mail),
      await call('POST /v1/iterable-wrapper/track-event', { eventName: 'opened' }),
      await call('POST /v2/iterable-wrapper/update-user', { dataFields: { name: userId } }),
      await call(`POST /v5/series/${seriesId}/migrate-to-branch`, { branchId }),
    ]
    // Comparing the failed responses with an empty list, rather than counting them, prints their
    // bodies when the setup breaks.
    expect(responses.filter(({ status }) => status > 201)).toEqual([])
    // No route of the local service writes to these two tables, so insert the rows directly.
    await db.insert(streak).values({ userId })
    // An empty list is enough here, since the search looks for the user id.
    await db.insert(recommendationUserStore).values({ userId, embeddings: [] })
    return call
  }
  // `%I` quotes a schema or table name where necessary. `findTables` relies on this, since it
  // inserts the names into its query as they are.
  const tables = await db.execute<{ name: string }>(
    sql`select format('%I.%I', schemaname, tablename) as name from pg_tables
      where schemaname in ('morvelatv', 'public')`,
  )
  /** Returns the names of all tables that have the text in any column. */
  async function findTables(text: string) {
    // Casting `stored`, the whole row, to text searches all its columns with one `like`. A table
    // can't be a query parameter, hence `sql.raw`, while the name in the result can. The text must
    // not contain `%` or `_`, which are wildcards. "deleted" also finds "deleted-guest".
    const parts = tables.rows.map(
      ({ name }) => sql`select ${name}::text as name from ${sql.raw(name)} as stored
        where stored::text like ${`%${text}%`}`,
    )
    const { rows } = await db.execute<{ name: string }>(sql.join(parts, sql` union `))
    // `union` returns a table once even if several of its rows match, but in no fixed order.
    // Sorting makes two results comparable.
    return rows.map(({ name }) => name).sort()
  }

  await createData('deleted-guest')
  await createData('remaining-viewer')
  const call = await createData('deleted')
  await call('POST /v3/user/save-device-device', { deviceId: 'deleted-phone' })
  // The device id in the header is the one that `createData` has stored for the guest,
  // `deleted-guest-phone`, not one of the account's own.
  const { body: transfer } = await createClient('deleted', { 'device-id': 'deleted-guest-phone' })(
    'POST /v3/user/transfer',
    { fromUserId: 'deleted-guest' },
  )
  expect(transfer.success).toBe(true)
  const tablesOfOther = await findTables('remaining-viewer')
  // Makes sure that the search finds something. If it returned nothing for any text, the checks
  // for empty results below would pass without a deletion.
  expect(tablesOfOther.length).toBeGreaterThan(8)

  // Only the next call fails. The second request for deletion, further below, gets the mock's
  // normal result again.
  deleteAccounts.mockRejectedValueOnce(new Error('Unreachable'))
  jest.spyOn(console, 'error').mockImplementation()
  expect(await call('POST /v3/user/request-deletion')).toMatchObject({ status: 500 })
  // After the failed attempt, "deleted" must still be in at least the tables where the other
  // viewer has data, so the viewer can ask again without having lost anything.
  expect(await findTables('deleted')).toEqual(expect.arrayContaining(tablesOfOther))

  // Requests that arrive before or during the deletion must not leave data behind.
  const sendRequests = () => [
    call('POST /v3/user/save-device-device', { deviceId: 'phone' }),
    call('POST /v1/iterable-wrapper/track-event', { eventName: 'loggedOut' }),
  ]
  // Nothing is awaited until all requests have been sent, so these overlap with the deletion.
  // Their statuses aren't checked, because only what they leave in the database matters.
  const before = sendRequests()
  const deletion = call('POST /v3/user/request-deletion')
  await Promise.all([...before, ...sendRequests(), ...sendRequests()])
  expect(await deletion).toEqual(ok('Success'))
  // The guest was transferred to this account, so its sign-in account has to go as well.
  expect(deleteAccounts).toHaveBeenLastCalledWith(['deleted', 'deleted-guest'])
  expect(await findTables('deleted')).toEqual([])
  // The other viewer must still be in exactly the same tables as before.
  expect(await findTables('remaining-viewer')).toEqual(tablesOfOther)
})

it('moves bonus coins to an account, except those of a reward that it has already claimed', async () => {
  const phone = { 'device-id': 'shared-phone' }
  const guest = createClient('guest', phone)
  await guest('POST /v3/user/save-device-device', { deviceId: 'shared-phone' })
  const member = createClient('member', phone)
  // Both claim the same reward before the transfer, which is the case where moving everything
  // would grant it twice.
  for (const call of [guest, member]) await call('POST /v2/rewards/claim', { name: 'follow-instagram' })
  const owner = { db: test.db, now, userId: 'guest' }
  // The clock stands still, so one second is long enough for this bonus not to expire during the
  // test.
  await addBonus(owner, { bonus: 5, lastsMs: 1000, source: 'follow-instagram' })
  await addBonus(owner, { bonus: 7, lastsMs: 1000, source: 'purchase' })
  await member('POST /v3/user/transfer', { fromUserId: 'guest' })
  // The 10 coins are from the member's own claim. Of the guest's bonus only the 7 from the
  // purchase arrive; the 5 from `follow-instagram` are left out, and so are the coins of the
  // guest's claim.
  expect(await member('GET /v2/profile/wallet')).toEqual(ok({ coinsBalance: 10, bonus: 7 }))
})

it('grants each reward once, and returns its texts in the requested language', async () => {
  const call = createClient('claimant', { language: 'de' })
  const list = async () => (await call('GET /v1/rewards')).body as RewardEntry[]
  expect((await list()).find(({ id }) => id === 'follow-instagram')).toMatchObject({
    coins: 10,
    claimed: false,
    link: 'http://service/social/instagram',
    content: { headline: 'Folge uns auf Instagram', actionName: 'Folgen', afterClaimMessageTitle: 'Danke!' },
  })

  // All five claims are sent at once, so this also covers claims that are checked before another
  // one has been stored.
  const claims = Array.from({ length: 5 }, () => call('POST /v2/rewards/claim', { name: 'follow-instagram' }))
  const added = (await Promise.all(claims)).map(({ body }) => body.coinsAdded)
  // One claim adds 10 coins and the others add 0, in whatever order they finish. `sort` compares
  // numbers as text, which works here because "0" comes before "10".
  expect(added.sort()).toEqual([0, 0, 0, 0, 10])
  expect(await call('POST /v1/rewards/claim', { name: 'follow-tiktok' })).toMatchObject({ status: 200 })
  // Viewers get the reward `user-calls` after a phone call. They can't claim it in the app, so it has no claim texts.
  const { content } = (await list()).find(({ id }) => id === 'user-calls') ?? {}
  expect(content).toMatchObject({ actionName: 'Termin buchen' })
  expect(content).not.toHaveProperty('afterClaimMessageTitle')
  // A name that doesn't exist and a reward that can't be claimed in the app get the same answer,
  // in both versions of the route.
  for (const name of ['a-million', 'user-calls']) {
    for (const version of ['v1', 'v2']) {
      expect(await call(`POST /${version}/rewards/claim`, { name })).toMatchObject({ status: 404 })
    }
  }
  const claimed = (await list()).filter((reward) => reward.claimed).map(({ id }) => id)
  expect(claimed).toEqual(['follow-instagram', 'follow-tiktok'])

  // Without the developer code the claims stay, as the next line checks.
  expect(await call('POST /v1/rewards/clear')).toEqual({ status: 403, body: 'Forbidden' })
  expect((await list()).filter((reward) => reward.claimed)).toHaveLength(2)
  await createClient('claimant', { 'dev-password': 'open sesame' })('POST /v1/rewards/clear')
  expect((await list()).filter((reward) => reward.claimed)).toHaveLength(0)
  // Clearing removes the claims but not the coins: 10 for each of the two rewards are still there.
  expect(await call('GET /v2/profile/wallet')).toEqual(ok({ coinsBalance: 20, bonus: 0 }))
})

it('lists purchases with their price, and coins that were moved from another account', async () => {
  const bought = {
    userId: 'buyer',
    storeTransactionId: 'a',
    coins: 100,
    priceString: '4,99 €',
    store: 'play',
  }
  const moved = {
    ...bought,
    storeTransactionId: 'b',
    priceString: '',
    metadata: { transferFromUserId: 'guest' },
  }
  // One millisecond is enough to fix the order. The rows are inserted with the older one first,
  // and the response must start with the newer one.
  const earlier = new Date(now.getTime() - 1)
  await test.db.insert(coinsPurchase).values([
    { ...bought, purchaseDate: earlier },
    { ...moved, purchaseDate: now },
  ])
  const call = createClient('buyer')
  // `toEqual` fails on additional properties, so this also checks that `store` isn't returned, and
  // that the empty price of the moved coins is left out.
  expect(await call('GET /v1/purchase/purchase-history?userId=buyer')).toEqual(
    ok({
      purchaseHistory: [
        {
          storeTransactionId: 'b',
          coins: 100,
          purchaseDate: now.toISOString(),
          metadata: { transferFromUserId: 'guest' },
        },
        { storeTransactionId: 'a', coins: 100, purchaseDate: earlier.toISOString(), priceString: '4,99 €' },
      ],
    }),
  )
  expect(await call('GET /v1/purchase/bonus-history?userId=buyer')).toEqual(ok({ bonusHistory: [] }))
})

it("stores a viewer's marketing choice and advertising ids", async () => {
  const call = createClient('reader')
  const status = async () => (await call('GET /v1/profile/marketing-channel-subscribe-status')).body.value
  const choose = (body: object) => call('PATCH /v1/profile/subscribe-to-marketing-emails', body)
  // Storing other data about the viewer must not count as a marketing choice, so the status stays
  // `empty`.
  await call('POST /v2/iterable-wrapper/update-user', { dataFields: { coinsBalance: 3 } })
  expect(await status()).toBe('empty')
  expect(await choose({ subscribe: true, onlyForNew: true })).toEqual({ status: 204, body: '' })
  expect(await status()).toBe('yes')
  // With `onlyForNew` the request only sets a choice that is still missing. The stored `yes`
  // survives here, and changes once the flag is left out.
  await choose({ subscribe: false, onlyForNew: true })
  expect(await status()).toBe('yes')
  await choose({ subscribe: false })
  expect(await status()).toBe('no')

  const device = {
    deviceId: 'phone',
    adId: 'ad',
    fbclid: 'click',
    expoPushToken: 'token',
    pushRevoked: false,
  }
  expect(await call('POST /v3/user/register-push-token', device)).toEqual({ status: 201, body: 'Success' })
  // `fbpid` is null because the device never sent one. The stranger below asks for the same `adId`
  // and gets nothing, since the ids belong to this viewer.
  expect(await call('GET /v3/user/facebook-ids?adId=ad')).toEqual(
    ok({ fbIds: { fbclid: 'click', fbpid: null } }),
  )
  expect(await createClient('stranger')('GET /v3/user/facebook-ids?adId=ad')).toEqual(ok({}))
})

it('opens the developer menu with the correct code, and lists flags and their variants', async () => {
  const call = createClient('tester')
  expect(await call('POST /v1/dev-menu/unlock', { password: 'guess' })).toEqual({
    status: 403,
    body: 'Forbidden',
  })
  expect(await call('POST /v1/dev-menu/unlock', { password: 'open sesame' })).toEqual(ok('Granted'))

  const names = async (query: string) =>
    (await call(`GET /v1/unleash/admin/flags${query}`)).body.map(({ name }: { name: string }) => name)
  // The plain list leaves out some flags, which the parameter below adds.
  expect(await names('')).not.toContain('featureAirPlay')
  expect(await names('?includeReleaseFalgs=true')).toEqual(
    expect.arrayContaining(['featureAirPlay', 'testWaitTimerMetadata']),
  )
  const { body: variants } = await call('GET /v1/unleash/admin/flags/testWaitTimerMetadata/variants')
  // The value is JSON inside a string, so the test searches its text. 180 minutes are the three
  // hours that the countdown tests expect by default.
  expect(variants).toContainEqual({
    name: 'three_hours',
    payload: { type: 'json', value: expect.stringContaining('"waitTimeInMinutes":180') },
  })
})

it('moves a viewer to another branch and back', async () => {
  const call = createClient('mover')
  const { id, branches } = test.findSeries('seven_days_before_you_qnv')
  const [original, other] = branches
  const playlist = async () => (await call(`GET /v4/series/${id}/playlist`)).body.branchData.id
  // The viewer may start on either branch. Going to the other one and then to the original makes
  // sure that at least one of the moves is a real change.
  for (const branch of [other, original]) {
    expect(await call(`POST /v5/series/${id}/migrate-to-branch`, { branchId: branch?.id })).toEqual(ok('ok'))
    expect(await playlist()).toBe(branch?.id)
  }
  expect(await call(`POST /v5/series/${id}/migrate-to-branch`, { branchId: 9999 })).toMatchObject({
    status: 404,
  })
  const { body } = await call('GET /v4/discovery/shelves')
  // The series is listed once, although the viewer was moved twice.
  expect(body.seriesIdsThatWereMigrated).toEqual([id])
})
