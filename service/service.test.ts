/** @jest-environment node */
import { randomBytes } from 'node:crypto'
import { once } from 'node:events'
import { get } from 'node:http'
import type { SeriesPlaylist } from '@/contract/records/playlist'
import type { DiscoveryShelvesResponse } from '@/contract/records/series'
import * as emulators from './emulator'
import { startService } from './start'

jest.setTimeout(600_000)

// One start for all: the service, its database and the sign-in emulator.
let service: Awaited<ReturnType<typeof startService>>
let emulator: emulators.Emulator
beforeAll(async () => {
  const start = jest.spyOn(emulators, 'startEmulator')
  service = await startService({ testRequests: true, developerCode: 'open sesame' })
  emulator = await start.mock.results[0]?.value
})
afterAll(() => service.close())

interface Caller {
  id: string
  token?: string
  device?: string
  code?: string
}

async function send(
  method: string,
  path: string,
  body?: unknown,
  caller?: Partial<Caller>,
  moreHeaders: Record<string, string> = {},
) {
  const headers: Record<string, string> = {
    'user-id': caller?.id ?? '',
    'device-id': caller?.device ?? '',
    ...moreHeaders,
  }
  if (caller?.token) headers.authorization = `Bearer ${caller.token}`
  if (caller?.code) headers['dev-password'] = caller.code
  if (body !== undefined) headers['content-type'] = 'application/json'
  const answer = await fetch(service.url + path, {
    method,
    headers,
    body: JSON.stringify(body),
    redirect: 'manual',
  })
  const text = await answer.text()
  return { status: answer.status, body: text && JSON.parse(text), headers: answer.headers }
}
const call = (caller: Partial<Caller> | undefined, route: string, body?: unknown) => {
  const [method = '', path = ''] = route.split(' ')
  return send(method, `/api/qnv${path}`, body, caller)
}

/** The links that an address got by mail. */
const readLinks = async (email: string): Promise<string[]> =>
  (await send('GET', '/test/mails')).body
    .filter(({ to }: { to: string }) => to === email)
    .map(({ text }: { text: string }) => text.match(/http\S+/)?.[0])

/** As a browser does, which follows redirections. */
async function openPage(address: string, language = 'en', form?: Record<string, string>) {
  const body = form && new URLSearchParams(form)
  const headers = { 'accept-language': language }
  return (await fetch(address, { headers, body, method: form ? 'POST' : 'GET' })).text()
}

const arrange = async (name: string, body: object) =>
  expect(await send('POST', `/test/${name}`, body)).toMatchObject({ status: 200 })

/** A new account at the emulator, by the way that the app's SDK takes: anonymous unless it has an address. */
async function signUp(
  device: string = crypto.randomUUID(),
  email?: string,
): Promise<Required<Omit<Caller, 'code'>>> {
  const account = { returnSecureToken: true, ...(email && { email, password: 'secret' }) }
  const { body } = await send('POST', '/identitytoolkit.googleapis.com/v1/accounts:signUp?key=demo', account)
  const caller = { id: body.localId, token: body.idToken, device }
  await call(caller, 'POST /v3/user/save-device-device', { deviceId: device })
  return caller
}

async function findSeries(caller: Caller, slug: string): Promise<number> {
  return (await call(caller, `GET /v2/series/?slug=${slug}`)).body.id
}
const getPlaylist = async (caller: Caller, seriesId: number): Promise<SeriesPlaylist> =>
  (await call(caller, `GET /v4/series/${seriesId}/playlist`)).body

const watch = (
  caller: Caller,
  seriesId: number,
  { branchData, playlistItems }: SeriesPlaylist,
  index: number,
) => {
  const episode = playlistItems.at(index)?.data
  return call(caller, `PUT /v3/series/${seriesId}/progress/update`, {
    branchId: branchData.id,
    branchName: branchData.name,
    currentEpisodeId: episode?.id,
    currentEpisodeNumber: episode?.number,
    currentPosition: 4000.4,
    seriesSlug: '',
  })
}
const getProgress = async (caller: Caller) => {
  const { body } = await call(caller, 'GET /v4/discovery/shelves')
  return (body as DiscoveryShelvesResponse).seriesInProgress
}

describe('who may call', () => {
  const unsigned = (payload: object) =>
    `${Buffer.from('{"alg":"none"}').toString('base64url')}.${Buffer.from(JSON.stringify(payload)).toString('base64url')}.`
  const inAnHour = Date.now() / 1000 + 3600
  const project = { iss: 'https://securetoken.google.com/demo-morvelatv', aud: 'demo-morvelatv' }

  it.each([
    ['none', undefined],
    ['no token at all', 'nonsense'],
    ['one of another project', unsigned({ ...project, aud: 'other', sub: 'x', exp: inAnHour })],
    [
      'one from another issuer',
      unsigned({ ...project, iss: 'https://other.example', sub: 'x', exp: inAnHour }),
    ],
    ['one of no account', unsigned({ ...project, sub: 'x', user_id: 'x', exp: inAnHour, firebase: {} })],
  ])('refuses a token: %s', async (_, token) => {
    expect(await call({ token }, 'GET /v3/user/client-db-metadata')).toMatchObject({ status: 401 })
  })

  it('refuses an expired token of a real account, and one that names another in its place', async () => {
    const { id, token } = await signUp()
    const other = await signUp()
    const payload = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString())
    const expired = unsigned({ ...payload, exp: Date.now() / 1000 - 1 })
    expect(await call({ id, token: expired }, 'GET /v3/user/client-db-metadata')).toMatchObject({
      status: 401,
    })
    const foreign = unsigned({ ...payload, sub: other.id })
    expect(await call({ id, token: foreign }, 'GET /v3/user/client-db-metadata')).toMatchObject({
      status: 401,
    })
  })

  it('lets no page of another site list or delete accounts', async () => {
    const { id } = await signUp()
    const accounts = '/identitytoolkit.googleapis.com/v1/projects/demo-morvelatv/accounts'
    const list = (origin: string) =>
      send('GET', `${accounts}:batchGet`, undefined, { token: 'owner' }, { origin })
    const deleteAll = (origin: string) =>
      send('DELETE', '/emulator/v1/projects/demo-morvelatv/accounts', undefined, {}, { origin })
    for (const origin of ['https://other.example', 'http://localhost:1', 'null']) {
      expect([await list(origin), await deleteAll(origin)]).toMatchObject([{ status: 403 }, { status: 403 }])
    }
    const { body } = await list(service.url)
    expect(body.users).toContainEqual(expect.objectContaining({ localId: id }))

    // Nor does the emulator itself, whose port a page may find.
    const ask = (headers: object) =>
      fetch(`${emulator.url}${accounts}:batchGet`, {
        headers: { authorization: 'Bearer owner', origin: 'https://other.example', ...headers },
      })
    await expect(ask({})).rejects.toThrow()
    await expect(ask({ 'emulator-key': 'undefined' })).rejects.toThrow()
    expect(await (await ask(emulator.headers)).json()).toEqual(body)
  })

  it("lets no other site lead into the emulator's pages, which run what their address says", async () => {
    // "fetch" sets neither header.
    const open = async (headers: Record<string, string>, query = {}) => {
      const page = new URLSearchParams({
        apiKey: 'demo',
        providerId: 'google.com',
        redirectUrl: '#',
        ...query,
      })
      const address = `${service.url}/emulator/auth/handler?${page}`
      const [answer] = await once(get(address, { headers }), 'response')
      answer.resume()
      return answer.statusCode
    }
    const { port } = new URL(service.url)
    expect(await open({ 'sec-fetch-site': 'cross-site' })).toBe(403)
    expect(await open({ 'sec-fetch-site': 'same-site' })).toBe(403)
    for (const name of ['other.example', 'localhost.other.example', '10.other.example']) {
      expect(await open({ host: `${name}:${port}` })).toBe(403)
    }
    // The app opens it in a window of its own, and a phone asks without telling.
    expect(await open({ 'sec-fetch-site': 'same-origin' })).toBe(200)
    expect(await open({ host: `10.0.2.2:${port}` })).toBe(200)
    // A link in a mail comes without a site as well.
    const script = `javascript://localhost:${port}/%0Aalert(document.cookie)`
    for (const query of [
      { redirectUrl: 'javascript:alert(1)' },
      { redirectUrl: script },
      { redirectUrl: '//other.example' },
      { ibi: 'javascript:alert(1)//' },
    ]) {
      expect([query, await open({}, query)]).toEqual([query, 403])
    }
  })

  it('takes the viewer from the token and refuses another one in query or body', async () => {
    const viewer = await signUp()
    const offset = { timezoneOffset: 60, deviceId: viewer.device }
    const route = 'POST /v1/user/timezone-offset?userId='
    expect(await call(viewer, route + viewer.id, offset)).toMatchObject({ status: 200, body: 'ok' })
    expect(await call(viewer, `${route}somebody`, offset)).toMatchObject({ status: 403 })
  })
})

describe('requests', () => {
  it.each([
    ['GET /v1/user/get-user-from-device?deviceId=', undefined, 'query.deviceId'],
    ['GET /v2/series/?slug=moonbound_qnv&seriesId=1', undefined, 'query'],
    ['GET /v4/series/-1/playlist', undefined, 'path.seriesId'],
    ['GET /v4/discovery/shelves?language=xx', undefined, 'query.language'],
    ['POST /v3/user/save-device-device', {}, 'body.deviceId'],
    ['POST /v3/user/save-device-device', { deviceId: 'nul \u0000 byte' }, 'out of range'],
    ['POST /v3/user/handle-email-verification', { resend: true, email: 'nobody' }, 'body.email'],
    [
      'POST /v1/user/timezone-offset?userId=',
      { timezoneOffset: 'late', deviceId: 'd' },
      'body.timezoneOffset',
    ],
  ])('says what is wrong with %s %j', async (route, body, fault) => {
    const { status, body: answer, headers } = await call(await signUp(), route, body)
    expect({ status, message: answer.message }).toEqual({
      status: 400,
      message: expect.stringContaining(fault),
    })
    expect(headers.get('cache-control')).toBe('no-store')
  })

  it('refuses a device id that its index cannot hold', async () => {
    const deviceId = randomBytes(9000).toString('hex')
    const save = call(await signUp(), 'POST /v3/user/save-device-device', { deviceId })
    expect(await save).toMatchObject({ status: 400 })
  })

  it('keeps a declared path from falling to the parameter of another route', async () => {
    expect(await call(await signUp(), 'GET /v1/series/episodes')).toMatchObject({ status: 501 })
  })

  it('does its work and ends without an answer when a test asks for it; its log shows no secrets', async () => {
    const viewer = await signUp()
    await arrange('answers', { route: 'v3.user.finalizeOnboarding', cutOff: true })
    const finalize = () =>
      send(
        'POST',
        '/api/qnv/v3/user/finalize-onboarding?password=hidden1',
        { deviceId: viewer.device, didCompleteOnboarding: true },
        { ...viewer, code: 'open sesame' },
        { referer: `${service.url}/?utm=shown&idToken=hidden2` },
      )
    await expect(finalize()).rejects.toThrow()
    const lookup = `GET /v1/user/get-user-from-device?deviceId=${viewer.device}`
    expect(await call(undefined, lookup)).toMatchObject({ body: { didCompleteOnboarding: true } })
    expect(await finalize()).toMatchObject({ status: 201 })

    const { body: log } = await send('GET', '/test/log')
    const entry = log.requests.findLast(
      ({ route }: { route: string }) => route === 'v3.user.finalizeOnboarding',
    )
    expect(entry).toMatchObject({
      userId: viewer.id,
      headers: { authorization: '***', 'dev-password': '***' },
    })
    expect(entry.headers.referer).toContain('utm=shown')
    expect(JSON.stringify(log)).not.toMatch(new RegExp(`${viewer.token}|hidden`))
  })

  it('refuses a flag that nobody reads', async () => {
    expect(await send('POST', '/test/flags', { testNoSuchFlag: {} })).toMatchObject({ status: 400 })
  })
})

describe('a device and its viewers', () => {
  const lookUp = async (device: string) => {
    const { body } = await call(undefined, `GET /v1/user/get-user-from-device?deviceId=${device}`)
    return body.userId ?? body
  }
  const askToken = (caller: Partial<Caller>, id: string) =>
    call(caller, `GET /v1/user/get-token?userId=${id}`)

  it('finds the latest viewer who has not signed out', async () => {
    const first = await signUp()
    const second = await signUp(first.device)
    const tablet = crypto.randomUUID()
    await call(second, 'POST /v3/user/save-device-device', { deviceId: tablet })
    expect(await lookUp(first.device)).toBe(second.id)
    await call(second, 'PATCH /v3/user/sign-out-user-device', { deviceId: first.device })
    expect([await lookUp(first.device), await lookUp(tablet)]).toEqual([first.id, second.id])
    await call(first, 'PATCH /v3/user/sign-out-user-device', { deviceId: first.device })
    expect(await lookUp(first.device)).toBe('Not Found')
    await call(second, 'POST /v3/user/save-device-device', { deviceId: first.device })
    expect(await lookUp(first.device)).toBe(second.id)
  })

  it('gives a token to the bound device or with the developer code, and to nobody else', async () => {
    const { id, device } = await signUp()
    expect(await askToken({ device: 'another' }, id)).toMatchObject({ status: 404 })
    expect(await askToken({ code: 'guess' }, id)).toMatchObject({ status: 404 })
    expect(await askToken({ code: 'open sesame' }, 'unknown')).toMatchObject({ status: 404 })
    expect(await askToken({ code: 'open sesame' }, id)).toMatchObject({ status: 200 })

    const { body } = await askToken({ device }, id)
    const exchange = '/identitytoolkit.googleapis.com/v1/accounts:signInWithCustomToken?key=demo'
    const { body: signedIn } = await send('POST', exchange, { token: body.token, returnSecureToken: true })
    expect(await call({ token: signedIn.idToken }, 'GET /v3/user/client-db-metadata')).toMatchObject({
      status: 200,
    })

    await call({ id, device, token: signedIn.idToken }, 'PATCH /v3/user/sign-out-user-device', {
      deviceId: device,
    })
    expect(await askToken({ device }, id)).toMatchObject({ status: 404 })
  })

  it('changes only the device fields that are sent', async () => {
    const viewer = await signUp()
    const save = (fields: object) =>
      call(viewer, 'POST /v3/user/save-device-device', { deviceId: viewer.device, ...fields })
    await save({ firebaseProjectId: 'demo-morvelatv' })
    await save({ osName: 'Web' })
    const { body } = await call(undefined, `GET /v1/user/get-user-from-device?deviceId=${viewer.device}`)
    expect(body).toMatchObject({ firebaseProjectId: 'demo-morvelatv' })
  })

  it('hands the belongings of its anonymous viewer over, once', async () => {
    const guest = await signUp()
    const member = await signUp(guest.device, `${crypto.randomUUID()}@example.com`)
    const elsewhere = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const seriesId = await findSeries(guest, 'moonbound_qnv')
    await watch(guest, seriesId, await getPlaylist(guest, seriesId), 3)
    await arrange('coins', { userId: guest.id, coins: 30, bonus: 20 })

    const transfer = async (caller: Caller, fromUserId: string) =>
      (await call(caller, 'POST /v3/user/transfer', { fromUserId })).body
    expect(await transfer(elsewhere, guest.id)).toMatchObject({ success: false })
    expect(await transfer(guest, member.id)).toMatchObject({ success: false })
    expect(await transfer(member, guest.id)).toMatchObject({
      success: true,
      result: { coins: { amount: 30 } },
    })

    // Whoever has missed the answer hears it again, and nobody gets anything more.
    await arrange('coins', { userId: guest.id, coins: 5 })
    expect(await transfer(member, guest.id)).toMatchObject({
      success: true,
      result: { coins: { amount: 30 } },
    })
    const other = await signUp(guest.device, `${crypto.randomUUID()}@example.com`)
    expect(await transfer(other, guest.id)).toMatchObject({
      success: false,
      result: { coins: { amount: 0 } },
    })
    const { body: wallet } = await call(member, 'GET /v2/profile/wallet')
    expect(wallet).toEqual({ coinsBalance: 30, bonus: 20 })
    expect(await getProgress(member)).toMatchObject({ [seriesId]: { currentEpisodeNumber: 3 } })
    expect(await getProgress(guest)).toEqual({})
  })

  it('hands claimed rewards over with their coins, and counts each reward once', async () => {
    const claim = async (caller: Caller, name: string) =>
      (await call(caller, 'POST /v2/rewards/claim', { name })).body.coinsAdded
    const member = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const balances = []
    for (const bought of [0, 7, 0]) {
      const guest = await signUp(member.device)
      expect(await claim(guest, 'follow-instagram')).toBe(10)
      await arrange('coins', { userId: guest.id, coins: bought })
      await call(member, 'POST /v3/user/transfer', { fromUserId: guest.id })
      balances.push((await call(member, 'GET /v2/profile/wallet')).body.coinsBalance)
    }
    expect(balances).toEqual([10, 17, 17])
    expect(await claim(member, 'follow-instagram')).toBe(0)
  })

  it('leaves behind what repeated rewards have bought, and no more', async () => {
    const member = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const seriesId = await findSeries(member, 'the_wrong_groom_qnv')
    const openEpisodes = async (caller: Caller) =>
      (await getPlaylist(caller, seriesId)).playlistItems.flatMap(({ data }) =>
        data.protectedStreamUrl ? data.number : [],
      )
    async function unlockNext(caller: Caller) {
      const playlist = await getPlaylist(caller, seriesId)
      const { id, number, cost } = playlist.playlistItems.at(-1)?.data ?? {}
      const answer = await call(caller, `PUT /v5/series/${seriesId}/episode/${id}/unlock`, {
        branchId: playlist.branchData.id,
        branchName: '',
        episodeNumber: number,
        cost,
        autoUnlocked: false,
        autoUnlockNextEpisode: false,
        deviceUnixTime: Date.now(),
      })
      expect(answer).toMatchObject({ status: 200 })
      await watch(caller, seriesId, playlist, -1)
    }

    // An episode costs 30 coins; the rewards bring 50 to each guest.
    const rounds = [
      { own: 0, bought: 1, member: { coins: 20, open: [0, 1, 2, 3, 4], at: 4 } },
      { own: 0, bought: 1, member: { coins: 20, open: [0, 1, 2, 3, 4], at: 4 } },
      // Of the 60 coins that the second episode and the one that the member has already were worth, 10 were theirs.
      { own: 10, bought: 2, member: { coins: 30, open: [0, 1, 2, 3, 4], at: 4 } },
      { own: 60, bought: 3, member: { coins: 30, open: [0, 1, 2, 3, 4, 5, 6], at: 6 } },
    ]
    for (const { own, bought, member: expected } of rounds) {
      const guest = await signUp(member.device)
      for (const name of ['turn-on-notifications', 'follow-instagram', 'follow-tiktok', 'follow-facebook']) {
        await call(guest, 'POST /v2/rewards/claim', { name })
      }
      if (own) await arrange('coins', { userId: guest.id, coins: own })
      for (let left = bought; left > 0; left--) await unlockNext(guest)
      await call(member, 'POST /v3/user/transfer', { fromUserId: guest.id })
      const { coinsBalance: coins } = (await call(member, 'GET /v2/profile/wallet')).body
      const at = (await getProgress(member))?.[seriesId]?.currentEpisodeNumber
      expect({ coins, open: await openEpisodes(member), at }).toEqual(expected)
    }
  })

  it('verifies an address by the link of its mail, which works once, and pays once', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const viewer = await signUp(undefined, email)
    const ask = (resend: boolean) => call(viewer, 'POST /v3/user/handle-email-verification', { resend })
    const getLinks = () => readLinks(email)
    await ask(false)
    await Promise.all([ask(true), ask(true)])
    const stranger = await signUp()
    const inCapitals = { resend: true, email: email.toUpperCase() }
    await call(stranger, 'POST /v3/user/handle-email-verification', inCapitals)
    expect(await getLinks()).toHaveLength(1)
    await arrange('clock', { offsetMs: 60_000 })
    await ask(false)
    expect(await getLinks()).toHaveLength(1)
    await ask(true)
    const [first = '', second = ''] = await getLinks()

    expect(await openPage(first)).toContain('Your account has been successfully verified')
    expect(await openPage(first, 'de-AT,de;q=0.9')).toContain('Deine E-Mail-Adresse ist schon bestätigt')
    expect(await openPage(second)).toContain('successfully verified')
    expect(await openPage(`${first}x`)).toContain('This link no longer works')
    expect((await call(viewer, 'GET /v3/user/client-db-metadata')).body.emailVerifiedAt).toBeTruthy()
    const getCoins = async (caller: Caller) => {
      const { body: wallet } = await call(caller, 'GET /v2/profile/wallet')
      const { body } = await call(caller, `GET /v1/purchase/purchase-history?userId=${caller.id}`)
      return [wallet.coinsBalance, ...body.purchaseHistory.map(({ coins }: { coins: number }) => coins)]
    }
    expect(await getCoins(viewer)).toEqual([50, 50])

    await arrange('clock', { offsetMs: 120_000 })
    await call(stranger, 'POST /v3/user/handle-email-verification', inCapitals)
    const [{ text }] = (await send('GET', '/test/mails')).body.slice(-1)
    expect(await send('GET', text.match(/\/api\S+/)?.[0])).toMatchObject({ status: 302 })
    expect(await getCoins(stranger)).toEqual([0])
  })
})

describe('an account', () => {
  it('has an address of its own', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const isFree = async (address: string) =>
      (await call(await signUp(), 'POST /v3/user/is-email-available', { email: address })).body
    expect(await isFree(email)).toEqual({ isEmailAvailable: true })
    await signUp(undefined, email)
    expect(await isFree(email.toUpperCase())).toEqual({ isEmailAvailable: false })
  })

  it('gets a new password by the link of a mail, which works once and for an hour', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const { token } = await signUp(undefined, email)
    const accounts = '/identitytoolkit.googleapis.com/v1/accounts'
    const forget = (address: string) =>
      send('POST', `${accounts}:sendOobCode?key=demo`, { requestType: 'PASSWORD_RESET', email: address })
    const signIn = (password: string) =>
      send('POST', `${accounts}:signInWithPassword?key=demo`, { email, password })
    expect(await forget('nobody@example.com')).toMatchObject({
      status: 400,
      body: { error: { message: 'EMAIL_NOT_FOUND' } },
    })
    expect(JSON.stringify(await forget(email))).not.toContain('oobCode')
    await forget(email)
    const [link = '', late = ''] = await readLinks(email)

    expect(await openPage(link, 'fr')).toContain('Réinitialiser le mot de passe')
    expect(await openPage(link, 'en', { password: 'short' })).toContain('at least 6 characters')
    // The emulator tells older tokens by whole seconds.
    const issued = Math.floor(Date.now() / 1000)
    while (Date.now() / 1000 < issued + 1) await new Promise(setImmediate)
    expect(await openPage(link, 'en', { password: 'new secret' })).toContain('Your new password is set')
    expect(await openPage(link, 'en', { password: 'another one' })).toContain('no longer works')
    expect(await signIn('secret')).toMatchObject({ status: 400 })
    expect(await signIn('new secret')).toMatchObject({ status: 200 })
    expect(await call({ token }, 'GET /v3/user/client-db-metadata')).toMatchObject({ status: 401 })
    await arrange('clock', { offsetMs: 7_200_000 })
    expect(await openPage(late)).toContain('no longer works')
    await arrange('clock', { offsetMs: 0 })
  })

  it('is gone for good once its viewer asks for it, and its token with it', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const viewer = await signUp(undefined, email)
    await call(viewer, 'POST /v3/user/handle-email-verification', { resend: false })
    expect(await readLinks(email)).toHaveLength(1)
    const other = await signUp(viewer.device)
    expect(await call(viewer, 'POST /v3/user/request-deletion')).toMatchObject({
      status: 200,
      body: 'Success',
    })
    // What the app still sends on its way out is not kept anew.
    const event = { eventName: 'loggedOut' }
    expect(await call(viewer, 'POST /v1/iterable-wrapper/track-event', event)).toMatchObject({ status: 401 })
    expect(await call(other, 'GET /v3/user/client-db-metadata')).toMatchObject({ status: 200 })
    expect((await signUp(viewer.device, email)).id).not.toBe(viewer.id)
    expect(await readLinks(email)).toEqual([])
  })
})

describe('watching', () => {
  it('lists the episodes up to the first locked one, and tells how many there are', async () => {
    const viewer = await signUp()
    const playlist = await getPlaylist(viewer, await findSeries(viewer, 'moonbound_qnv'))
    const streams = playlist.playlistItems.map(({ data }) => Boolean(data.protectedStreamUrl))
    // The trailer, six free episodes and the locked one; thirty episodes in all.
    expect(streams).toEqual([true, true, true, true, true, true, true, false])
    expect(playlist.totalEpisodesPublished).toBe(31)
  })

  it('opens a clip by the address of its episode alone', async () => {
    const viewer = await signUp()
    const playlist = await getPlaylist(viewer, await findSeries(viewer, 'moonbound_qnv'))
    const free = playlist.playlistItems.at(3)?.data.protectedStreamUrl ?? ''
    const guessed = free.replace('episode-03', 'episode-08')
    const addresses = [free, guessed, guessed.replace('.mp4', '%2Emp4'), guessed.split('?')[0] ?? '']
    const answers = await Promise.all(addresses.map((address) => fetch(address, { method: 'HEAD' })))
    expect(answers.map(({ status }) => status)).toEqual([200, 403, 403, 403])
    const cover = await fetch(`${service.url}/media/moonbound_qnv/cover.webp`)
    expect(cover.status).toBe(200)
  })

  it('remembers where a viewer is, and refuses an episode that is locked or not of the series', async () => {
    const viewer = await signUp()
    const seriesId = await findSeries(viewer, 'moonbound_qnv')
    const otherId = await findSeries(viewer, 'collateral_heart_qnv')
    const playlist = await getPlaylist(viewer, seriesId)
    const reason = { status: 422, body: { reason: expect.any(String) } }
    expect(await watch(viewer, seriesId, playlist, -1)).toMatchObject(reason)
    expect(await watch(viewer, otherId, playlist, 1)).toMatchObject(reason)
    expect(await getProgress(viewer)).toEqual({})

    expect(await watch(viewer, seriesId, playlist, 2)).toMatchObject({ status: 200, body: 'OK' })
    expect(await getProgress(viewer)).toMatchObject({
      [seriesId]: { currentEpisodeNumber: 2, currentPosition: 4000, isCompleted: false },
    })
  })
})
