/** @jest-environment node */
import { randomBytes } from 'node:crypto'
import { once } from 'node:events'
import { get } from 'node:http'
import type { SeriesPlaylist } from '@/contract/records/playlist'
import type { DiscoveryShelvesResponse } from '@/contract/records/series'
import * as emulators from './signIn/emulator'
import { startService } from './start'

// Ten minutes, in milliseconds. The limit also applies to `beforeAll`, which starts the whole
// service.
jest.setTimeout(600_000)

// All tests share one service, with its database and the sign-in emulator.
let service: Awaited<ReturnType<typeof startService>>
let emulator: emulators.Emulator
beforeAll(async () => {
  // The spy must be in place before the service starts. It still runs the real `startEmulator` and
  // records what it returns, which is how the tests get the emulator's own address and headers.
  const start = jest.spyOn(emulators, 'startEmulator')
  service = await startService({ testRequests: true, developerCode: 'open sesame' })
  emulator = await start.mock.results[0]?.value
})
afterAll(() => service.close())

/**
 * Who a request claims to be. `send` puts each field into its own header, so a test can combine
 * the id of one viewer with the token or device of another.
 */
interface Client {
  id: string
  token?: string
  device?: string
  code?: string
}

/**
 * Sends one request to the service and returns the status, the parsed body and the headers. It
 * doesn't throw for error statuses, so tests can check them. It does reject if the connection
 * breaks.
 */
async function send(
  method: string,
  path: string,
  body?: unknown,
  client?: Partial<Client>,
  extraHeaders: Record<string, string> = {},
) {
  const headers: Record<string, string> = {
    'user-id': client?.id ?? '',
    'device-id': client?.device ?? '',
    ...extraHeaders,
  }
  // Leaves these headers out entirely if there is no value, while a missing user or device id is
  // sent as an empty header.
  if (client?.token) headers.authorization = `Bearer ${client.token}`
  if (client?.code) headers['dev-password'] = client.code
  if (body !== undefined) headers['content-type'] = 'application/json'
  // Redirects aren't followed, so that a test can see the 302 itself. Without a body,
  // `JSON.stringify` gives undefined, which `fetch` accepts for GET.
  const response = await fetch(service.url + path, {
    method,
    headers,
    body: JSON.stringify(body),
    redirect: 'manual',
  })
  // An empty response would make `JSON.parse` throw, so it is returned as an empty string.
  const text = await response.text()
  return { status: response.status, body: text && JSON.parse(text), headers: response.headers }
}
/**
 * Takes the method and the path as one string, such as 'GET /v2/profile/wallet', and adds the
 * prefix of the API. The string is split at spaces, so the path must not contain any.
 */
const call = (client: Partial<Client> | undefined, route: string, body?: unknown) => {
  const [method = '', path = ''] = route.split(' ')
  return send(method, `/api/qnv${path}`, body, client)
}

/** Returns the links in all e-mails to an address. */
const readLinks = async (email: string): Promise<string[]> =>
  (await send('GET', '/test/mails')).body
    .filter(({ to }: { to: string }) => to === email)
    .map(({ text }: { text: string }) => text.match(/http\S+/)?.[0])

/**
 * Loads a page as a browser would and returns only its text. With a form, it sends a POST, and
 * `fetch` derives the content type from the `URLSearchParams`.
 */
async function openPage(address: string, language = 'en', form?: Record<string, string>) {
  const body = form && new URLSearchParams(form)
  const headers = { 'accept-language': language }
  return (await fetch(address, { headers, body, method: form ? 'POST' : 'GET' })).text()
}

/**
 * Uses the service's test routes, and fails the calling test at once if the service refuses the
 * change.
 */
const control = async (name: string, body: object) =>
  expect(await send('POST', `/test/${name}`, body)).toMatchObject({ status: 200 })

/** Creates an account like the app's sign-in SDK does. Without an e-mail address, the account is anonymous. */
async function signUp(
  device: string = crypto.randomUUID(),
  email?: string,
): Promise<Required<Omit<Client, 'code'>>> {
  // Spreading an undefined `email` adds nothing, so an anonymous sign-up sends neither an address
  // nor a password.
  const account = { returnSecureToken: true, ...(email && { email, password: 'secret' }) }
  const { body } = await send('POST', '/identitytoolkit.googleapis.com/v1/accounts:signUp?key=demo', account)
  const client = { id: body.localId, token: body.idToken, device }
  // Connects the account to the device. This needs the token, so it comes after the sign-up. Tests
  // that pass the same device twice rely on the order of these calls.
  await call(client, 'POST /v3/user/save-device-device', { deviceId: device })
  return client
}

/**
 * Looks the id up by slug, so that the tests don't depend on the ids of the seed.
 */
async function findSeries(client: Client, slug: string): Promise<number> {
  return (await call(client, `GET /v2/series/?slug=${slug}`)).body.id
}
const getPlaylist = async (client: Client, seriesId: number): Promise<SeriesPlaylist> =>
  (await call(client, `GET /v4/series/${seriesId}/playlist`)).body

/**
 * Reports progress for one item of a playlist. A negative index counts from the end, so -1 is the
 * locked episode if the playlist ends with one. The fraction in the position lets a test check the
 * rounding.
 */
const watch = (
  client: Client,
  seriesId: number,
  { branchData, playlistItems }: SeriesPlaylist,
  index: number,
) => {
  const episode = playlistItems.at(index)?.data
  return call(client, `PUT /v3/series/${seriesId}/progress/update`, {
    branchId: branchData.id,
    branchName: branchData.name,
    currentEpisodeId: episode?.id,
    currentEpisodeNumber: episode?.number,
    currentPosition: 4000.4,
    seriesSlug: '',
  })
}
const getProgress = async (client: Client) => {
  const { body } = await call(client, 'GET /v4/discovery/shelves')
  return (body as DiscoveryShelvesResponse).seriesInProgress
}

describe('authentication', () => {
  // Builds a token with a header, a payload and an empty signature, hence the dot at the end. The
  // cases can then set any claims without a key.
  const unsigned = (payload: object) =>
    `${Buffer.from('{"alg":"none"}').toString('base64url')}.${Buffer.from(JSON.stringify(payload)).toString('base64url')}.`
  // Token times are in seconds, while `Date.now()` gives milliseconds.
  const inAnHour = Date.now() / 1000 + 3600
  // The issuer and audience that the service expects. Each case starts from them and changes or
  // omits one thing, so that a rejection has a single cause.
  const project = { iss: 'https://securetoken.google.com/demo-morvelatv', aud: 'demo-morvelatv' }

  it.each([
    ['a missing token', undefined],
    ['a malformed token', 'nonsense'],
    ['a token of another project', unsigned({ ...project, aud: 'other', sub: 'x', exp: inAnHour })],
    [
      'a token of another issuer',
      unsigned({ ...project, iss: 'https://other.example', sub: 'x', exp: inAnHour }),
    ],
    ['a token without the claim of the sign-in provider', unsigned({ ...project, sub: 'x', exp: inAnHour })],
    [
      'a token without an account',
      unsigned({ ...project, sub: 'x', user_id: 'x', exp: inAnHour, firebase: {} }),
    ],
  ])('rejects %s', async (_, token) => {
    // The client has no id, so the 401 can't come from a mismatch between the id and the token.
    expect(await call({ token }, 'GET /v3/user/client-db-metadata')).toMatchObject({ status: 401 })
  })

  it('rejects an expired token, and one with the id of another account', async () => {
    const { id, token } = await signUp()
    const other = await signUp()
    // Starts from the payload of a real token, the middle one of its three parts, so that only the
    // changed claim differs from a token that works.
    const payload = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString())
    const expired = unsigned({ ...payload, exp: Date.now() / 1000 - 1 })
    expect(await call({ id, token: expired }, 'GET /v3/user/client-db-metadata')).toMatchObject({
      status: 401,
    })
    const forged = unsigned({ ...payload, sub: other.id })
    expect(await call({ id, token: forged }, 'GET /v3/user/client-db-metadata')).toMatchObject({
      status: 401,
    })
  })

  it('stops pages of other sites from listing or deleting accounts', async () => {
    const { id } = await signUp()
    const accounts = '/identitytoolkit.googleapis.com/v1/projects/demo-morvelatv/accounts'
    // The emulator accepts the token 'owner' for administration. That makes the origin the only
    // reason to refuse the request.
    const list = (origin: string) =>
      send('GET', `${accounts}:batchGet`, undefined, { token: 'owner' }, { origin })
    const deleteAll = (origin: string) =>
      send('DELETE', '/emulator/v1/projects/demo-morvelatv/accounts', undefined, {}, { origin })
    // Another host, the same host with another port, and 'null', which browsers send for pages
    // without an origin of their own, such as sandboxed frames.
    for (const origin of ['https://other.example', 'http://localhost:1', 'null']) {
      expect([await list(origin), await deleteAll(origin)]).toMatchObject([{ status: 403 }, { status: 403 }])
    }
    const { body } = await list(service.url)
    // The account is still in the list, which also shows that none of the refused deletions took
    // effect.
    expect(body.users).toContainEqual(expect.objectContaining({ localId: id }))

    // The emulator has its own port, which must reject requests from pages of other sites as well.
    const listAtEmulator = (headers: object) =>
      fetch(`${emulator.url}${accounts}:batchGet`, {
        headers: { authorization: 'Bearer owner', origin: 'https://other.example', ...headers },
      })
    // `fetch` rejects only if it gets no usable response, so this expects a failed request and not
    // an error status.
    await expect(listAtEmulator({})).rejects.toThrow()
    // The text 'undefined' must not pass either. It would match a key that was never set and then
    // converted to a string.
    await expect(listAtEmulator({ 'emulator-key': 'undefined' })).rejects.toThrow()
    // With the right headers, the emulator returns the same list as the service, so the two
    // failures above are due to the headers.
    expect(await (await listAtEmulator(emulator.headers)).json()).toEqual(body)
  })

  it("stops other sites from opening the emulator's sign-in page, which runs scripts from its URL", async () => {
    // Uses `get` of `node:http`, because `fetch` can't set the headers `host` and `sec-fetch-site`.
    const open = async (headers: Record<string, string>, query = {}) => {
      const page = new URLSearchParams({
        apiKey: 'demo',
        providerId: 'google.com',
        redirectUrl: '#',
        ...query,
      })
      const address = `${service.url}/emulator/auth/handler?${page}`
      const [response] = await once(get(address, { headers }), 'response')
      // Discards the body, as only the status matters. An unread response would keep its
      // connection occupied.
      response.resume()
      return response.statusCode
    }
    const { port } = new URL(service.url)
    // Another port of the same host counts as the same site but not the same origin, so
    // 'same-site' must be refused as well.
    expect(await open({ 'sec-fetch-site': 'cross-site' })).toBe(403)
    expect(await open({ 'sec-fetch-site': 'same-site' })).toBe(403)
    // The last two names begin like permitted hosts, 'localhost' and '10.', so comparing only the
    // start of the name would let them through.
    for (const name of ['other.example', 'localhost.other.example', '10.other.example']) {
      expect(await open({ host: `${name}:${port}` })).toBe(403)
    }
    // The app itself may open the sign-in page, also on an Android emulator, where 10.0.2.2 is this machine.
    expect(await open({ 'sec-fetch-site': 'same-origin' })).toBe(200)
    expect(await open({ host: `10.0.2.2:${port}` })).toBe(200)
    // Browsers don't send `sec-fetch-site: cross-site` for links in e-mails. So the URL in the query is checked, too.
    const script = `javascript://localhost:${port}/%0Aalert(document.cookie)`
    // `script` has the right host and port but the wrong scheme, so checking the host alone isn't
    // enough. The third URL has no scheme and takes over that of the page. The last case covers a
    // different parameter.
    for (const query of [
      { redirectUrl: 'javascript:alert(1)' },
      { redirectUrl: script },
      { redirectUrl: '//other.example' },
      { ibi: 'javascript:alert(1)//' },
    ]) {
      // The query is on both sides of the comparison, so that a failure shows which one was
      // accepted.
      expect([query, await open({}, query)]).toEqual([query, 403])
    }
  })

  it('rejects a user id that differs from the one in the token', async () => {
    const viewer = await signUp()
    const offset = { timezoneOffset: 60, deviceId: viewer.device }
    const route = 'POST /v1/user/timezone-offset?userId='
    expect(await call(viewer, route + viewer.id, offset)).toMatchObject({ status: 200, body: 'ok' })
    // The token and the header are still valid here. Only the id in the query differs, which gives
    // 403 and not 401.
    expect(await call(viewer, `${route}somebody`, offset)).toMatchObject({ status: 403 })
  })
})

describe('requests', () => {
  // The last column is the part of the message that names the faulty input. Sending both a slug
  // and an id is an error of the query as a whole, so that row expects no field name.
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
  ])('returns 400 and the reason for %s %j', async (route, body, reason) => {
    // Each case uses a valid account, so the 400 can't hide a failed sign-in.
    const { status, body: response, headers } = await call(await signUp(), route, body)
    // Compares the status and message together, so that a failure also prints the reason that was
    // returned.
    expect({ status, message: response.message }).toEqual({
      status: 400,
      message: expect.stringContaining(reason),
    })
    expect(headers.get('cache-control')).toBe('no-store')
  })

  it('returns 400 for a device id that is too long for the database index', async () => {
    // 9000 bytes give 18,000 hex digits. They are random because repetitive text could be
    // compressed and then fit after all.
    const deviceId = randomBytes(9000).toString('hex')
    const save = call(await signUp(), 'POST /v3/user/save-device-device', { deviceId })
    expect(await save).toMatchObject({ status: 400 })
  })

  it('returns 501 for a route without a handler, even if another route matches the path', async () => {
    expect(await call(await signUp(), 'GET /v1/series/episodes')).toMatchObject({ status: 501 })
  })

  it('can drop a response for tests, and logs no secrets', async () => {
    const viewer = await signUp()
    await control('responses', { route: 'v3.user.finalizeOnboarding', cutOff: true })
    // Places a secret in the query, the referer, the token and the developer code. Both made-up
    // values contain 'hidden', so one pattern finds either of them in the log.
    const finalize = () =>
      send(
        'POST',
        '/api/qnv/v3/user/finalize-onboarding?password=hidden1',
        { deviceId: viewer.device, didCompleteOnboarding: true },
        { ...viewer, code: 'open sesame' },
        { referer: `${service.url}/?utm=shown&idToken=hidden2` },
      )
    // The first response is cut off, so the client sees a broken connection.
    await expect(finalize()).rejects.toThrow()
    const lookup = `GET /v1/user/get-user-from-device?deviceId=${viewer.device}`
    // The request took effect although its response was lost, which is the state a client is in
    // when it tries again.
    expect(await call(undefined, lookup)).toMatchObject({ body: { didCompleteOnboarding: true } })
    // The repeated request gets a normal response, so the cut-off applied to one response only.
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
    // Searches the whole log and not just this entry, because a token could also appear in another
    // field or request.
    expect(JSON.stringify(log)).not.toMatch(new RegExp(`${viewer.token}|hidden`))
  })

  it('rejects changes to an unknown flag', async () => {
    expect(await send('POST', '/test/flags', { testNoSuchFlag: {} })).toMatchObject({ status: 400 })
  })
})

describe('a device and its viewers', () => {
  // Falls back to the whole body if there is no viewer, so a test can compare the result with 'Not
  // Found'.
  const findViewer = async (device: string) => {
    const { body } = await call(undefined, `GET /v1/user/get-user-from-device?deviceId=${device}`)
    return body.userId ?? body
  }
  const getToken = (client: Partial<Client>, id: string) =>
    call(client, `GET /v1/user/get-token?userId=${id}`)

  it('returns the last viewer of a device who has not signed out', async () => {
    const first = await signUp()
    const second = await signUp(first.device)
    // Puts the second viewer on another device too, to show that signing out affects only the
    // device that is named.
    const tablet = crypto.randomUUID()
    await call(second, 'POST /v3/user/save-device-device', { deviceId: tablet })
    expect(await findViewer(first.device)).toBe(second.id)
    await call(second, 'PATCH /v3/user/sign-out-user-device', { deviceId: first.device })
    // With the second viewer signed out, the first one is the latest on the shared device again.
    // The tablet still has the second.
    expect([await findViewer(first.device), await findViewer(tablet)]).toEqual([first.id, second.id])
    await call(first, 'PATCH /v3/user/sign-out-user-device', { deviceId: first.device })
    expect(await findViewer(first.device)).toBe('Not Found')
    // Saving the device again signs the viewer back in, even after an earlier sign-out.
    await call(second, 'POST /v3/user/save-device-device', { deviceId: first.device })
    expect(await findViewer(first.device)).toBe(second.id)
  })

  it("returns a sign-in token only to the viewer's device or with the developer code", async () => {
    const { id, device } = await signUp()
    // A wrong device, a wrong code and an unknown account all give 404, so the response doesn't
    // tell whether an account exists.
    expect(await getToken({ device: 'another' }, id)).toMatchObject({ status: 404 })
    expect(await getToken({ code: 'guess' }, id)).toMatchObject({ status: 404 })
    expect(await getToken({ code: 'open sesame' }, 'unknown')).toMatchObject({ status: 404 })
    expect(await getToken({ code: 'open sesame' }, id)).toMatchObject({ status: 200 })

    // The returned token only starts a sign-in. It has to be exchanged for an ID token before the
    // service accepts it in a request.
    const { body } = await getToken({ device }, id)
    const exchange = '/identitytoolkit.googleapis.com/v1/accounts:signInWithCustomToken?key=demo'
    const { body: signedIn } = await send('POST', exchange, { token: body.token, returnSecureToken: true })
    expect(await call({ token: signedIn.idToken }, 'GET /v3/user/client-db-metadata')).toMatchObject({
      status: 200,
    })

    await call({ id, device, token: signedIn.idToken }, 'PATCH /v3/user/sign-out-user-device', {
      deviceId: device,
    })
    // The same device that got a token before gets none after signing out.
    expect(await getToken({ device }, id)).toMatchObject({ status: 404 })
  })

  it('changes only the device fields that are sent', async () => {
    const viewer = await signUp()
    const save = (fields: object) =>
      call(viewer, 'POST /v3/user/save-device-device', { deviceId: viewer.device, ...fields })
    await save({ firebaseProjectId: 'demo-morvelatv' })
    // Leaves out `firebaseProjectId`. The earlier value must survive and not be overwritten with
    // nothing.
    await save({ osName: 'Web' })
    const { body } = await call(undefined, `GET /v1/user/get-user-from-device?deviceId=${viewer.device}`)
    expect(body).toMatchObject({ firebaseProjectId: 'demo-morvelatv' })
  })

  it('moves the data of an anonymous viewer to an account, once', async () => {
    // The member shares the guest's device, while `elsewhere` has its own. The transfer depends on
    // this difference.
    const guest = await signUp()
    const member = await signUp(guest.device, `${crypto.randomUUID()}@example.com`)
    const elsewhere = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const seriesId = await findSeries(guest, 'moonbound_qnv')
    await watch(guest, seriesId, await getPlaylist(guest, seriesId), 3)
    await control('coins', { userId: guest.id, coins: 30, bonus: 20 })

    const transfer = async (client: Client, fromUserId: string) =>
      (await call(client, 'POST /v3/user/transfer', { fromUserId })).body
    // The first attempt comes from another device. The second goes the wrong way, from an account
    // with an e-mail address to an anonymous one.
    expect(await transfer(elsewhere, guest.id)).toMatchObject({ success: false })
    expect(await transfer(guest, member.id)).toMatchObject({ success: false })
    expect(await transfer(member, guest.id)).toMatchObject({
      success: true,
      result: { coins: { amount: 30 } },
    })

    // A repeated request gets the same response, but doesn't move the coins again.
    await control('coins', { userId: guest.id, coins: 5 })
    // The guest has 5 new coins by now, but the response still reports the 30 of the first
    // transfer.
    expect(await transfer(member, guest.id)).toMatchObject({
      success: true,
      result: { coins: { amount: 30 } },
    })
    // A third account on the same device comes too late, because the guest's data already belongs
    // to the member.
    const other = await signUp(guest.device, `${crypto.randomUUID()}@example.com`)
    expect(await transfer(other, guest.id)).toMatchObject({
      success: false,
      result: { coins: { amount: 0 } },
    })
    const { body: wallet } = await call(member, 'GET /v2/profile/wallet')
    // The 5 coins that the guest got later aren't included, so the repeated transfer moved
    // nothing.
    expect(wallet).toEqual({ coinsBalance: 30, bonus: 20 })
    expect(await getProgress(member)).toMatchObject({ [seriesId]: { currentEpisodeNumber: 3 } })
    expect(await getProgress(guest)).toEqual({})
  })

  it('moves claimed rewards with their coins, but each reward only once', async () => {
    const claim = async (client: Client, name: string) =>
      (await call(client, 'POST /v2/rewards/claim', { name })).body.coinsAdded
    const member = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const balances = []
    for (const bought of [0, 7, 0]) {
      const guest = await signUp(member.device)
      expect(await claim(guest, 'follow-instagram')).toBe(10)
      await control('coins', { userId: guest.id, coins: bought })
      await call(member, 'POST /v3/user/transfer', { fromUserId: guest.id })
      balances.push((await call(member, 'GET /v2/profile/wallet')).body.coinsBalance)
    }
    // The first guest brings the 10 coins of the reward. The second brings 7 bought coins, but not
    // the reward again, and the third has only the reward, so the balance stays at 17.
    expect(balances).toEqual([10, 17, 17])
    // A reward that came with a transfer counts as claimed, so the member can't claim it a second
    // time.
    expect(await claim(member, 'follow-instagram')).toBe(0)
  })

  it('does not move episodes that were bought with rewards the account has already claimed', async () => {
    const member = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const seriesId = await findSeries(member, 'the_wrong_groom_qnv')
    // Returns the numbers of the episodes that can be played. A locked episode has an empty stream
    // URL and is left out.
    const listUnlocked = async (client: Client) =>
      (await getPlaylist(client, seriesId)).playlistItems.flatMap(({ data }) =>
        data.protectedStreamUrl ? data.number : [],
      )
    // Buys the next episode and then watches it. The playlist ends with the first locked episode,
    // so the last item is the one to buy.
    async function unlockNext(client: Client) {
      const playlist = await getPlaylist(client, seriesId)
      const { id, number, cost } = playlist.playlistItems.at(-1)?.data ?? {}
      const response = await call(client, `PUT /v5/series/${seriesId}/episode/${id}/unlock`, {
        branchId: playlist.branchData.id,
        branchName: '',
        episodeNumber: number,
        cost,
        autoUnlocked: false,
        autoUnlockNextEpisode: false,
        deviceUnixTime: Date.now(),
      })
      expect(response).toMatchObject({ status: 200 })
      // The playlist from before the purchase still works here, because only its branch and
      // episode ids are sent. Watching moves the guest's position, which the transfer then has to
      // deal with.
      await watch(client, seriesId, playlist, -1)
    }

    // An episode costs 30 coins, and each guest gets 50 coins from rewards.
    const rounds = [
      { own: 0, bought: 1, member: { coins: 20, open: [0, 1, 2, 3, 4], at: 4 } },
      { own: 0, bought: 1, member: { coins: 20, open: [0, 1, 2, 3, 4], at: 4 } },
      // The guest has spent 10 coins of their own, and 50 from rewards. The account has already claimed the same
      // rewards, so it only gets the 10 coins, and stays at its own episode before the one that is locked again.
      { own: 10, bought: 2, member: { coins: 30, open: [0, 1, 2, 3, 4], at: 4 } },
      { own: 60, bought: 3, member: { coins: 30, open: [0, 1, 2, 3, 4, 5, 6], at: 6 } },
    ]
    // In the first round, 50 coins minus 30 leave 20, and episode 4 is open. The second guest has
    // only repeated rewards to offer, so nothing changes. In the last round, the guest's own 60
    // coins correspond to episodes 5 and 6 at 30 each, so the member gets both and keeps 30 coins.
    for (const { own, bought, member: expected } of rounds) {
      const guest = await signUp(member.device)
      for (const name of ['turn-on-notifications', 'follow-instagram', 'follow-tiktok', 'follow-facebook']) {
        await call(guest, 'POST /v2/rewards/claim', { name })
      }
      if (own) await control('coins', { userId: guest.id, coins: own })
      for (let left = bought; left > 0; left--) await unlockNext(guest)
      await call(member, 'POST /v3/user/transfer', { fromUserId: guest.id })
      const { coinsBalance: coins } = (await call(member, 'GET /v2/profile/wallet')).body
      const at = (await getProgress(member))?.[seriesId]?.currentEpisodeNumber
      expect({ coins, open: await listUnlocked(member), at }).toEqual(expected)
    }
  })

  it("keeps the account's position if the guest has opened a later gate, but watched less", async () => {
    const member = await signUp(undefined, `${crypto.randomUUID()}@example.com`)
    const guest = await signUp(member.device)
    const seriesId = await findSeries(guest, 'the_wrong_groom_qnv')
    const playlist = await getPlaylist(guest, seriesId)
    // The last item is the locked episode, the gate at which the countdown starts.
    const { id: episodeId, number: episodeNumber } = playlist.playlistItems.at(-1)?.data ?? {}
    await call(guest, `POST /v5/series/${seriesId}/start-countdown`, {
      clientExpectedEndTime: new Date(),
      seriesSlug: '',
      episodeId,
      episodeNumber,
      branchId: playlist.branchData.id,
      branchName: '',
      overrideTestWaitTimerMetadataVariant: null,
      userTimezoneOffset: 0,
      isDevOverride: false,
    })
    await watch(guest, seriesId, playlist, 1)
    // Index -2 is the last episode before the gate. The member has no progress in this series yet,
    // so the guest's playlist with its branch can be used.
    await watch(member, seriesId, playlist, -2)
    await call(member, 'POST /v3/user/transfer', { fromUserId: guest.id })
    const watched = playlist.playlistItems.at(-2)?.data.id
    // The guest's gate is further on than the member's episode, but nobody has watched it, so it
    // mustn't replace the position.
    expect(await getProgress(member)).toMatchObject({ [seriesId]: { currentEpisodeId: watched } })
  })

  it('verifies an e-mail address with a link that works once, and rewards it once', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const viewer = await signUp(undefined, email)
    const requestMail = (resend: boolean) =>
      call(viewer, 'POST /v3/user/handle-email-verification', { resend })
    const getLinks = () => readLinks(email)
    await requestMail(false)
    // Two requests at the same time, right after the first mail, must not send more mails. Running
    // them in parallel also covers the case where both check before either one stores anything.
    await Promise.all([requestMail(true), requestMail(true)])
    const stranger = await signUp()
    // Capitals make no difference to the limit, and neither does asking from another account.
    const inCapitals = { resend: true, email: email.toUpperCase() }
    await call(stranger, 'POST /v3/user/handle-email-verification', inCapitals)
    expect(await getLinks()).toHaveLength(1)
    // Moves the service's clock by a minute, so the test doesn't have to wait. After that, only a
    // request with `resend` sends another mail.
    await control('clock', { offsetMs: 60_000 })
    await requestMail(false)
    expect(await getLinks()).toHaveLength(1)
    await requestMail(true)
    const [first = '', second = ''] = await getLinks()

    expect(await openPage(first)).toContain('Your account has been successfully verified')
    // The language of the page follows the browser's header: 'de-AT' gets the German text.
    expect(await openPage(first, 'de-AT,de;q=0.9')).toContain('Deine E-Mail-Adresse ist schon bestätigt')
    // The second link was never used, but its address is verified by now.
    expect(await openPage(second)).toContain('already verified')
    expect(await openPage(`${first}x`)).toContain('This link no longer works')
    expect((await call(viewer, 'GET /v3/user/client-db-metadata')).body.emailVerifiedAt).toBeTruthy()
    // Returns the balance, followed by the coins of each entry in the purchase history. So [50,
    // 50] means a balance of 50 from a single entry of 50.
    const getCoins = async (client: Client) => {
      const { body: wallet } = await call(client, 'GET /v2/profile/wallet')
      const { body } = await call(client, `GET /v1/purchase/purchase-history?userId=${client.id}`)
      return [wallet.coinsBalance, ...body.purchaseHistory.map(({ coins }: { coins: number }) => coins)]
    }
    expect(await getCoins(viewer)).toEqual([50, 50])

    // The offset replaces the earlier one, so this is one more minute and not two. It ends the
    // waiting time for the address again.
    await control('clock', { offsetMs: 120_000 })
    await call(stranger, 'POST /v3/user/handle-email-verification', inCapitals)
    const [{ text }] = (await send('GET', '/test/mails')).body.slice(-1)
    // Uses only the path of the link, so that `send` can show the redirect, which `openPage` would
    // follow.
    expect(await send('GET', text.match(/\/api\S+/)?.[0])).toMatchObject({ status: 302 })
    // A balance of 0 and no entries: the address has already earned its reward for the other
    // account.
    expect(await getCoins(stranger)).toEqual([0])
  })
})

describe('an account', () => {
  it('has a unique e-mail address', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const isFree = async (address: string) =>
      (await call(await signUp(), 'POST /v3/user/is-email-available', { email: address })).body
    expect(await isFree(email)).toEqual({ isEmailAvailable: true })
    await signUp(undefined, email)
    // The check ignores case, so the same address in capitals is taken as well.
    expect(await isFree(email.toUpperCase())).toEqual({ isEmailAvailable: false })
  })

  it('gets a new password with a link that works once, within an hour', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const { token } = await signUp(undefined, email)
    const accounts = '/identitytoolkit.googleapis.com/v1/accounts'
    const requestReset = (address: string) =>
      send('POST', `${accounts}:sendOobCode?key=demo`, { requestType: 'PASSWORD_RESET', email: address })
    const signIn = (password: string) =>
      send('POST', `${accounts}:signInWithPassword?key=demo`, { email, password })
    expect(await requestReset('nobody@example.com')).toMatchObject({
      status: 400,
      body: { error: { message: 'EMAIL_NOT_FOUND' } },
    })
    // The code may only arrive by mail. In the response, it would let anyone who knows the address
    // set a new password.
    expect(JSON.stringify(await requestReset(email))).not.toContain('oobCode')
    // A second mail provides a link that stays unused until the clock is moved.
    await requestReset(email)
    const [link = '', late = ''] = await readLinks(email)

    expect(await openPage(link, 'fr')).toContain('Réinitialiser le mot de passe')
    // Neither opening the page nor sending a password that is too short uses up the link, as the
    // next successful attempt shows.
    expect(await openPage(link, 'en', { password: 'short' })).toContain('at least 6 characters')
    // A password change doesn't revoke ID tokens that were issued in the same second, so wait for the next second.
    const issued = Math.floor(Date.now() / 1000)
    // Gives other work a turn until the next full second begins. If the time was 100.7, `issued`
    // is 100 and the loop ends at 101.
    while (Date.now() / 1000 < issued + 1) await new Promise(setImmediate)
    expect(await openPage(link, 'en', { password: 'new secret' })).toContain('Your new password is set')
    expect(await openPage(link, 'en', { password: 'another one' })).toContain('no longer works')
    expect(await signIn('secret')).toMatchObject({ status: 400 })
    expect(await signIn('new secret')).toMatchObject({ status: 200 })
    // The ID token from before the change is rejected, so a new password also ends existing
    // sessions.
    expect(await call({ token }, 'GET /v3/user/client-db-metadata')).toMatchObject({ status: 401 })
    // Two hours, which is past the hour for which a link is valid.
    await control('clock', { offsetMs: 7_200_000 })
    expect(await openPage(late)).toContain('no longer works')
    // The tests share one service, so the clock must be set back for those that follow.
    await control('clock', { offsetMs: 0 })
  })

  it('is deleted with its e-mails, and its token is rejected', async () => {
    const email = `${crypto.randomUUID()}@example.com`
    const viewer = await signUp(undefined, email)
    await call(viewer, 'POST /v3/user/handle-email-verification', { resend: false })
    // Makes sure that there is a mail to delete. Otherwise the empty list at the end would prove
    // nothing.
    expect(await readLinks(email)).toHaveLength(1)
    const other = await signUp(viewer.device)
    expect(await call(viewer, 'POST /v3/user/request-deletion')).toMatchObject({
      status: 200,
      body: 'Success',
    })
    // While the app signs the deleted viewer out, it sends another event. The service must reject this event.
    const event = { eventName: 'loggedOut' }
    expect(await call(viewer, 'POST /v1/iterable-wrapper/track-event', event)).toMatchObject({ status: 401 })
    // The other account on the same device is unaffected by the deletion.
    expect(await call(other, 'GET /v3/user/client-db-metadata')).toMatchObject({ status: 200 })
    // The address is free again, but the new account gets an id of its own and doesn't take over
    // the deleted one.
    expect((await signUp(viewer.device, email)).id).not.toBe(viewer.id)
    expect(await readLinks(email)).toEqual([])
  })
})

describe('watching', () => {
  it('returns the episodes up to the first locked one, and the total number', async () => {
    const viewer = await signUp()
    const playlist = await getPlaylist(viewer, await findSeries(viewer, 'moonbound_qnv'))
    const streams = playlist.playlistItems.map(({ data }) => Boolean(data.protectedStreamUrl))
    // The playlist has the trailer, six free episodes and a locked one.
    expect(streams).toEqual([true, true, true, true, true, true, true, false])
    // Counts the episodes beyond the gate too, although the playlist itself contains only eight
    // items.
    expect(playlist.totalEpisodesPublished).toBe(31)
  })

  it('serves a clip only with the signed URL of its episode', async () => {
    const viewer = await signUp()
    const playlist = await getPlaylist(viewer, await findSeries(viewer, 'moonbound_qnv'))
    const free = playlist.playlistItems.at(3)?.data.protectedStreamUrl ?? ''
    // Keeps the signature of the free episode and changes only the name of the file.
    const guessed = free.replace('episode-03', 'episode-08')
    // '%2E' is an encoded dot, so the third address leads to the same file in another spelling.
    // The last one has no signature at all.
    const addresses = [free, guessed, guessed.replace('.mp4', '%2Emp4'), guessed.split('?')[0] ?? '']
    const responses = await Promise.all(addresses.map((address) => fetch(address, { method: 'HEAD' })))
    expect(responses.map(({ status }) => status)).toEqual([200, 403, 403, 403])
    // Covers are served without a signature, unlike clips.
    const cover = await fetch(`${service.url}/media/moonbound_qnv/cover.webp`)
    expect(cover.status).toBe(200)
  })

  it('stores progress, but rejects an episode that is locked or belongs to another series', async () => {
    const viewer = await signUp()
    const seriesId = await findSeries(viewer, 'moonbound_qnv')
    const otherId = await findSeries(viewer, 'collateral_heart_qnv')
    const playlist = await getPlaylist(viewer, seriesId)
    const rejection = { status: 422, body: { reason: expect.any(String) } }
    // The last item of the playlist is the locked episode.
    expect(await watch(viewer, seriesId, playlist, -1)).toMatchObject(rejection)
    // Sends the branch and episode of one series under the id of another, where neither exists.
    expect(await watch(viewer, otherId, playlist, 1)).toMatchObject(rejection)
    // The rejected reports must not leave a row behind, as it would show up as a series in
    // progress.
    expect(await getProgress(viewer)).toEqual({})

    expect(await watch(viewer, seriesId, playlist, 2)).toMatchObject({ status: 200, body: 'OK' })
    // The position was sent as 4000.4, and `isCompleted` wasn't sent at all.
    expect(await getProgress(viewer)).toMatchObject({
      [seriesId]: { currentEpisodeNumber: 2, currentPosition: 4000, isCompleted: false },
    })
  })
})
