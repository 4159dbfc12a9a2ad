/** @jest-environment node */
import { sql } from 'drizzle-orm'
import fastify from 'fastify'
import { recommendationUserStore } from '@/contract/database/recommendations'
import { streak } from '@/contract/database/streaks'
import { coinsPurchase } from '@/contract/database/wallet'
import type { RewardEntry } from '@/contract/records/rewards'
import type { Accounts } from '../accounts'
import { addBonus, addCoins } from '../coins/wallet'
import { serveContract } from '../contractServer'
import { openForTests, type TestDatabase } from '../database/openForTests'
import { answerFailures } from '../failures'
import { createFarewell } from '../farewell'
import { createFlags } from '../flags'
import { createOutbox } from '../outbox'
import type { PasswordResets } from '../passwordResets'
import { handlers } from './all'

jest.setTimeout(600_000)

const now = new Date('2026-12-01T12:00:00Z')
const readPayload = (token: string) =>
  JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString())
const server = fastify()
const deleteAccounts = jest.fn()
const flags = createFlags()
let test: TestDatabase
let address: string

// The routes without the sign-in emulator: every token is good.
beforeAll(async () => {
  test = await openForTests()
  answerFailures(server)
  const service = {
    url: 'http://service',
    database: test.db,
    catalogue: test.catalogue,
    accounts: {
      projectId: 'p',
      ofToken: async (token: string) => ({ localId: readPayload(token).sub }),
      withId: async () => ({}),
      delete: deleteAccounts,
    } as unknown as Accounts,
    flags,
    outbox: createOutbox(),
    passwordResets: {} as PasswordResets,
    viewers: new Map(),
    farewell: createFarewell(),
    now: () => now,
    isDeveloperCode: async (code: unknown) => code === 'open sesame',
  }
  serveContract(server, service, handlers)
  address = await server.listen({ host: '127.0.0.1', port: 0 })
})
afterAll(async () => {
  await server.close()
  await test.close()
})

function callerOf(sub: string, headers: Record<string, string> = {}) {
  const claims = { iss: 'https://securetoken.google.com/p', aud: 'p', sub, exp: Date.now() }
  const token = `.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.`
  return async (route: string, body?: object) => {
    const [method, path] = route.split(' ')
    const answer = await fetch(`${address}/api/qnv${path}`, {
      method,
      headers: {
        'user-id': sub,
        authorization: `Bearer ${token}`,
        ...(body && { 'content-type': 'application/json' }),
        ...headers,
      },
      body: JSON.stringify(body),
    })
    const text = await answer.text()
    return { status: answer.status, body: text && JSON.parse(text) }
  }
}
const ok = (body: unknown) => ({ status: 200, body })

it('unlocks and starts countdowns by the paths that the app calls', async () => {
  const call = callerOf('viewer')
  const { id: seriesId, branches } = test.findSeries('collateral_heart_qnv')
  const [branch] = branches
  const episodeId = branch?.episodes[5]?.id
  const place = { branchId: branch?.id, branchName: 'original', episodeNumber: 5 }
  const countdown = {
    ...place,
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
  expect(await call(start, countdown)).toEqual({ status: 409, body: end })
  const developer = callerOf('viewer', { 'dev-password': 'open sesame' })
  expect(await developer(start, countdown)).toEqual({
    status: 201,
    body: { countdownExpiresAtISO: now.toISOString() },
  })

  const unlock = {
    ...place,
    cost: 50,
    autoUnlocked: true,
    autoUnlockNextEpisode: false,
    deviceUnixTime: +now,
  }
  const path = `PUT /v5/series/${seriesId}/episode/${episodeId}/unlock`
  expect(await call(path, unlock)).toMatchObject({ status: 403 })
  await addCoins({ db: test.db, now, userId: 'viewer' }, 70)
  expect(await call(path, { ...unlock, deviceUnixTime: undefined })).toMatchObject({ status: 400 })
  expect(await call(path, unlock)).toMatchObject({ status: 200 })
  expect(await call('GET /v2/profile/wallet')).toEqual(ok({ coinsBalance: 20, bonus: 0 }))
  expect(await call('PUT /v5/series/9999/episode/1/unlock', unlock)).toMatchObject({ status: 404 })
  expect(await call('GET /v1/user/episodes-unlocked?userId=viewer')).toMatchObject(
    ok({ episodesUnlocked: [{ episodeId, cost: 50, autoUnlocked: true, unlockType: 'coins' }] }),
  )

  // The countdown began the viewer's progress before the locked episode; the unlock brought the choice.
  const settings = 'GET /v1/series/auto-unlock-setting?userId=viewer'
  const setting = { seriesId, seriesTitle: 'Collateral Heart', maxEpisodeNumberReached: 4 }
  const listed = (isAutoUnlock: boolean) => ok({ seriesAutoUnlockSettings: [{ ...setting, isAutoUnlock }] })
  expect(await call(settings)).toMatchObject(listed(false))
  const choice = { userId: 'viewer', seriesId, autoUnlock: true }
  expect(await call('POST /v1/series/update-auto-unlock', choice)).toEqual({ status: 201, body: 'Saved' })
  expect(await call(settings)).toMatchObject(listed(true))
  expect(await call('POST /v1/series/update-auto-unlock', { ...choice, seriesId: 9999 })).toMatchObject({
    status: 404,
  })
})

it('lets nobody but a developer bring the end of a countdown nearer', async () => {
  const { id: seriesId, branches } = test.findSeries('collateral_heart_qnv')
  const [branch] = branches
  const start = async (viewer: string, fields: object, headers?: Record<string, string>) => {
    const { status, body } = await callerOf(viewer, headers)(`POST /v5/series/${seriesId}/start-countdown`, {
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
    })
    return status === 201 ? body.countdownExpiresAtISO : status
  }
  // Where it is a quarter to seven in the morning while it is noon in Greenwich.
  const nearMorning = { userTimezoneOffset: 315 }
  const atSeven = { ...nearMorning, overrideTestWaitTimerMetadataVariant: 'unlocking_at_7am' }
  expect(await start('forger', atSeven)).toBe('2026-12-01T15:00:00.000Z')
  expect(await start('chooser', atSeven, { 'dev-password': 'open sesame' })).toBe('2026-12-01T12:15:00.000Z')
  for (const userTimezoneOffset of [-855, 735, 301]) {
    expect(await start('nowhere', { userTimezoneOffset })).toBe(400)
  }

  flags.set('testWaitTimerMetadata', { variant: 'seven', payload: { type: 'unlocking_at_7am' } })
  const zone = { timezoneOffset: 0, deviceId: 'phone' }
  await callerOf('traveller')('POST /v1/user/timezone-offset?userId=traveller', zone)
  expect(await start('traveller', nearMorning)).toBe('2026-12-02T07:00:00.000Z')
  flags.reset()
})

it('keeps nothing of a viewer who asks to be deleted, in any table', async () => {
  const { db } = test
  const { id: seriesId, branches } = test.findSeries('collateral_heart_qnv')
  const { id: branchId, name: branchName, episodes } = branches[0] ?? { episodes: [] }
  /** Does what leaves traces; whoever leaves has "leaver" in all that could tell of them. */
  const leaveTraces = async (userId: string) => {
    const call = callerOf(userId, { 'device-id': 'leaver-phone' })
    const place = { branchId, branchName, seriesSlug: '', currentEpisodeNumber: 1, currentPosition: 0 }
    const progress = { ...place, currentEpisodeId: episodes[1]?.id }
    const mail = { resend: false, email: `${userId}@example.com` }
    const answers = [
      await call('POST /v3/user/save-device-device', { deviceId: `${userId}-phone`, adId: `${userId}-ad` }),
      await call(`PUT /v3/series/${seriesId}/progress/update`, progress),
      await call('POST /v2/rewards/claim', { name: 'follow-instagram' }),
      await call('POST /v3/user/handle-email-verification', mail),
      await call('POST /v1/iterable-wrapper/track-event', { eventName: 'opened' }),
      await call('POST /v2/iterable-wrapper/update-user', { dataFields: { name: userId } }),
      await call(`POST /v5/series/${seriesId}/migrate-to-branch`, { branchId }),
    ]
    expect(answers.filter(({ status }) => status > 201)).toEqual([])
    // Kept by parts of the service that don't run here.
    await db.insert(streak).values({ userId })
    await db.insert(recommendationUserStore).values({ userId, embeddings: [] })
    return call
  }
  const tables = await db.execute<{ name: string }>(
    sql`select format('%I.%I', schemaname, tablename) as name from pg_tables
      where schemaname in ('morvelatv', 'public')`,
  )
  /** The tables with the text anywhere in a row. */
  async function findTraces(of: string) {
    const parts = tables.rows.map(
      ({ name }) => sql`select ${name}::text as name from ${sql.raw(name)} as kept
        where kept::text like ${`%${of}%`}`,
    )
    const { rows } = await db.execute<{ name: string }>(sql.join(parts, sql` union `))
    return rows.map(({ name }) => name).sort()
  }

  await leaveTraces('leaver-as-guest')
  await leaveTraces('stayer')
  const call = await leaveTraces('leaver')
  await call('POST /v3/user/save-device-device', { deviceId: 'leaver-phone' })
  const { body: transfer } = await callerOf('leaver', { 'device-id': 'leaver-as-guest-phone' })(
    'POST /v3/user/transfer',
    { fromUserId: 'leaver-as-guest' },
  )
  expect(transfer.success).toBe(true)
  const kept = await findTraces('stayer')
  expect(kept.length).toBeGreaterThan(8)

  deleteAccounts.mockRejectedValueOnce(new Error('Out of reach'))
  jest.spyOn(console, 'error').mockImplementation()
  expect(await call('POST /v3/user/request-deletion')).toMatchObject({ status: 500 })
  expect(await findTraces('leaver')).toEqual(expect.arrayContaining(kept))

  // What the app sends meanwhile leaves nothing behind, however far it has got.
  const sendMore = () => [
    call('POST /v3/user/save-device-device', { deviceId: 'phone' }),
    call('POST /v1/iterable-wrapper/track-event', { eventName: 'loggedOut' }),
  ]
  const before = sendMore()
  const deletion = call('POST /v3/user/request-deletion')
  await Promise.all([...before, ...sendMore(), ...sendMore()])
  expect(await deletion).toEqual(ok('Success'))
  expect(deleteAccounts).toHaveBeenLastCalledWith(['leaver', 'leaver-as-guest'])
  expect(await findTraces('leaver')).toEqual([])
  expect(await findTraces('stayer')).toEqual(kept)
})

it('hands bonus coins over, but not those of a reward that the account has had as well', async () => {
  const phone = { 'device-id': 'shared-phone' }
  const guest = callerOf('guest', phone)
  await guest('POST /v3/user/save-device-device', { deviceId: 'shared-phone' })
  const member = callerOf('member', phone)
  for (const call of [guest, member]) await call('POST /v2/rewards/claim', { name: 'follow-instagram' })
  const owner = { db: test.db, now, userId: 'guest' }
  await addBonus(owner, { bonus: 5, lastsMs: 1000, source: 'follow-instagram' })
  await addBonus(owner, { bonus: 7, lastsMs: 1000, source: 'purchase' })
  await member('POST /v3/user/transfer', { fromUserId: 'guest' })
  expect(await member('GET /v2/profile/wallet')).toEqual(ok({ coinsBalance: 10, bonus: 7 }))
})

it('grants a reward once, in the language asked for', async () => {
  const call = callerOf('claimant', { language: 'de' })
  const list = async () => (await call('GET /v1/rewards')).body as RewardEntry[]
  expect((await list()).find(({ id }) => id === 'follow-instagram')).toMatchObject({
    coins: 10,
    claimed: false,
    link: 'http://service/social/instagram',
    content: { headline: 'Folge uns auf Instagram', actionName: 'Folgen', afterClaimMessageTitle: 'Danke!' },
  })

  const claims = Array.from({ length: 5 }, () => call('POST /v2/rewards/claim', { name: 'follow-instagram' }))
  const added = (await Promise.all(claims)).map(({ body }) => body.coinsAdded)
  expect(added.sort()).toEqual([0, 0, 0, 0, 10])
  expect(await call('POST /v1/rewards/claim', { name: 'follow-tiktok' })).toMatchObject({ status: 200 })
  // Unlike a gift, a call has to be made first. Nobody is thanked for booking one.
  const { content } = (await list()).find(({ id }) => id === 'user-calls') ?? {}
  expect(content).toMatchObject({ actionName: 'Termin buchen' })
  expect(content).not.toHaveProperty('afterClaimMessageTitle')
  for (const name of ['a-million', 'user-calls']) {
    for (const version of ['v1', 'v2']) {
      expect(await call(`POST /${version}/rewards/claim`, { name })).toMatchObject({ status: 404 })
    }
  }
  const claimed = (await list()).filter((reward) => reward.claimed).map(({ id }) => id)
  expect(claimed).toEqual(['follow-instagram', 'follow-tiktok'])

  expect(await call('POST /v1/rewards/clear')).toEqual({ status: 403, body: 'Forbidden' })
  expect((await list()).filter((reward) => reward.claimed)).toHaveLength(2)
  await callerOf('claimant', { 'dev-password': 'open sesame' })('POST /v1/rewards/clear')
  expect((await list()).filter((reward) => reward.claimed)).toHaveLength(0)
  expect(await call('GET /v2/profile/wallet')).toEqual(ok({ coinsBalance: 20, bonus: 0 }))
})

it('tells what was paid for coins, and from whom others came over', async () => {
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
  const earlier = new Date(now.getTime() - 1)
  await test.db.insert(coinsPurchase).values([
    { ...bought, purchaseDate: earlier },
    { ...moved, purchaseDate: now },
  ])
  const call = callerOf('buyer')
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

it("keeps a viewer's marketing choice and advertising ids", async () => {
  const call = callerOf('reader')
  const status = async () => (await call('GET /v1/profile/marketing-channel-subscribe-status')).body.value
  const choose = (body: object) => call('PATCH /v1/profile/subscribe-to-marketing-emails', body)
  await call('POST /v2/iterable-wrapper/update-user', { dataFields: { coinsBalance: 3 } })
  expect(await status()).toBe('empty')
  expect(await choose({ subscribe: true, onlyForNew: true })).toEqual({ status: 204, body: '' })
  expect(await status()).toBe('yes')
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
  expect(await call('GET /v3/user/facebook-ids?adId=ad')).toEqual(
    ok({ fbIds: { fbclid: 'click', fbpid: null } }),
  )
  expect(await callerOf('stranger')('GET /v3/user/facebook-ids?adId=ad')).toEqual(ok({}))
})

it('opens the developer menu to its code alone, and lists what a tester can choose', async () => {
  const call = callerOf('tester')
  expect(await call('POST /v1/dev-menu/unlock', { password: 'guess' })).toEqual({
    status: 403,
    body: 'Forbidden',
  })
  expect(await call('POST /v1/dev-menu/unlock', { password: 'open sesame' })).toEqual(ok('Granted'))

  const names = async (query: string) =>
    (await call(`GET /v1/unleash/admin/flags${query}`)).body.map(({ name }: { name: string }) => name)
  expect(await names('')).not.toContain('featureAirPlay')
  expect(await names('?includeReleaseFalgs=true')).toEqual(
    expect.arrayContaining(['featureAirPlay', 'testWaitTimerMetadata']),
  )
  const { body: variants } = await call('GET /v1/unleash/admin/flags/testWaitTimerMetadata/variants')
  expect(variants).toContainEqual({
    name: 'three_hours',
    payload: { type: 'json', value: expect.stringContaining('"waitTimeInMinutes":180') },
  })
})

it('moves a viewer to another branch, no further than they may watch', async () => {
  const call = callerOf('mover')
  const { id, branches } = test.findSeries('seven_days_before_you_qnv')
  const [original, other] = branches
  const playlist = async () => (await call(`GET /v4/series/${id}/playlist`)).body.branchData.id
  for (const branch of [other, original]) {
    expect(await call(`POST /v5/series/${id}/migrate-to-branch`, { branchId: branch?.id })).toEqual(ok('ok'))
    expect(await playlist()).toBe(branch?.id)
  }
  expect(await call(`POST /v5/series/${id}/migrate-to-branch`, { branchId: 9999 })).toMatchObject({
    status: 404,
  })
  const { body } = await call('GET /v4/discovery/shelves')
  expect(body.seriesIdsThatWereMigrated).toEqual([id])
})
