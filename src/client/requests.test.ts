import { c } from '@/contract/builder'
import { boolean, listOf, object, string } from '@/contract/readers'
import { setAdData, setRegionCode, setVisitorInfo } from '@/state/slices/persistedLocalDataSlice'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { createContractClient, isFetchError, ViewerChangedError } from './contractClient'
import { requestHeaders } from './requestHeaders'
import { pauseRequests, resumeRequests, untilViewerIsKnown } from './requestingViewer'
import { resolveIdToken } from './resolveIdToken'
import { fillPath } from './sendRequest'
import { signIn } from './signIn'

jest.mock('./signIn', () => ({ signIn: { currentUser: jest.fn(), idToken: jest.fn() } }))
const provider = jest.mocked(signIn)
const user = { uid: 'u1' } as NonNullable<ReturnType<typeof signIn.currentUser>>

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000_000 })
  provider.currentUser.mockReturnValue(user)
})

test.each([
  { case: 'expired 31 s ago', expiresInMs: -31_000, sent: 'renewed' },
  { case: 'expired 10 s ago', expiresInMs: -10_000, sent: 'current' },
  { case: 'expires in 5 s', expiresInMs: 5000, sent: 'current' },
])('returns the $sent ID token if it $case', async ({ expiresInMs, sent }) => {
  provider.idToken.mockImplementation(async (_, renew) => ({
    token: renew ? 'renewed' : 'current',
    expiresAt: Date.now() + expiresInMs,
  }))
  expect(await resolveIdToken(user)).toBe(sent)
})

test('renews the ID token only once if the device clock is ahead', async () => {
  let renewals = 0
  provider.idToken.mockImplementation(async (_, renew) => {
    if (renew) renewals += 1
    return { token: `renewed ${renewals} times`, expiresAt: Date.now() - 60_000 }
  })
  for (const _ of ['first', 'next', 'last']) expect(await resolveIdToken(user)).toBe('renewed 1 times')
})

test('sends an empty token if the provider fails and there is no backup token', async () => {
  provider.idToken.mockRejectedValue(new Error('down'))
  expect(await resolveIdToken(user)).toBeUndefined()
  expect(await requestHeaders()).toMatchObject({ Authorization: 'Bearer ', 'user-id': 'u1' })
})

test.each([
  { case: 'loads', idToken: async () => ({ token: 'of u1', expiresAt: Date.now() }), token: 'of u1' },
  { case: 'fails to load', idToken: async () => Promise.reject(new Error('down')), token: '' },
])(
  'sends the id of the viewer who made the request if another signs in while the token $case',
  async ({ idToken, token }) => {
    store.dispatch(setUser({ userId: 'u2', backupIdToken: 'of u2' } as UserRecord))
    provider.idToken.mockImplementation(idToken)
    const headers = requestHeaders()
    provider.currentUser.mockReturnValue({ uid: 'u2' } as typeof user)
    expect(await headers).toMatchObject({ Authorization: `Bearer ${token}`, 'user-id': 'u1' })
    store.dispatch(clearStore())
  },
)

test('sends empty required headers, and leaves out empty optional ones', async () => {
  provider.currentUser.mockReturnValue(null)
  expect(await requestHeaders()).toEqual({
    language: 'en',
    timezone: '-99',
    'user-id': '',
    'visitor-id': '',
    'visit-id': '',
    Authorization: 'Bearer ',
    adid: '',
    adidfa: '',
  })

  store.dispatch(setVisitorInfo({ visitorId: 'visitor', visitId: 'visit' }))
  store.dispatch(setAdData({ adId: 'ad', platformAdId: 'platform', idfa: 'a', idfv: '', googleAdId: 'g' }))
  store.dispatch(setRegionCode('DE'))
  await secureStorage.save('devMenuPassword', 'code')

  expect(await requestHeaders()).toEqual({
    language: 'en',
    timezone: '-99',
    'user-id': '',
    'visitor-id': 'visitor',
    'visit-id': 'visit',
    Authorization: 'Bearer ',
    adid: 'ad',
    adidfa: 'platform',
    idfa: 'a',
    google_adid: 'g',
    regionCode: 'DE',
    'dev-password': 'code',
  })
})

test('fills in the path parameters, and leaves out undefined query values', () => {
  const data = { params: { slug: 'a/b' }, query: { language: 'en', platform: undefined, count: 0 } }
  expect(fillPath('/series/:slug/metadata', data)).toBe('/series/a%2Fb/metadata?language=en&count=0')
})

describe('a request', () => {
  let token: string
  let viewerId: string
  beforeEach(() => {
    token = 'first'
    viewerId = ''
  })
  const root = {
    routes: {
      door: { method: 'GET', path: '/door', responses: { 200: 'in' } },
      hall: {
        method: 'GET',
        path: '/hall',
        responses: {
          200: c.type<{ isOpen: boolean; guests: string[] }>(
            object({ isOpen: boolean, guests: listOf(string) }),
          ),
        },
      },
      bell: { method: 'GET', path: '/bell', isPublic: true, responses: { 200: 'in' } },
    },
    options: {},
  } as const
  const renewToken = jest.fn(async () => {
    token = 'renewed'
    return true
  })
  const api = createContractClient(root, {
    baseUrl: 'http://x',
    baseHeaders: {},
    requestHeaders: async () => ({ Authorization: token }),
    untilViewerIsKnown,
    getViewerId: () => viewerId,
    renewToken,
  })

  test.each([
    ['an HTML page', '<!DOCTYPE html><title>Welcome to our hotel</title>', 200],
    ['an HTML page with status 404', '\n<html>Not here</html>', 404],
    ['empty', '', 200],
    ['a list instead of an object', '[]', 200],
    ['an object without a required field', '{"isOpen":true}', 200],
    ['invalid JSON', '{"isOpen":', 200],
  ])('fails if the response is %s', async (_, body, status) => {
    const headers = { 'content-type': 'application/json' }
    jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(body, { status, headers }))
    const failure = await api.hall.query().catch((error: unknown) => error)
    expect(isFetchError(failure)).toBe(true)
  })

  test('removes invalid list items from the response', async () => {
    jest.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ isOpen: true, guests: ['Ada', null] }))
    await expect(api.hall.query()).resolves.toMatchObject({ body: { isOpen: true, guests: ['Ada'] } })
  })

  test('fails for an error status only if it is made with `queryOrFail`', async () => {
    jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('gone', { status: 404 }))
    await expect(api.door.query()).resolves.toMatchObject({ status: 404, body: 'gone' })
    const failure = await api.door.queryOrFail().catch((error: unknown) => error)
    expect(failure).toMatchObject({ status: 404 })
    expect(isFetchError(failure)).toBe(false)
  })

  test('fails with an English message if the connection is lost during the response', async () => {
    const response = new Response('in')
    jest.spyOn(response, 'text').mockRejectedValue(new Error('Die Netzwerkverbindung wurde unterbrochen.'))
    jest.spyOn(globalThis, 'fetch').mockResolvedValue(response)
    await expect(api.door.query()).rejects.toThrow('The network connection was lost')
  })

  test('fails without a response', async () => {
    jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
    const failure = await api.door.query().catch((error: unknown) => error)
    expect(isFetchError(failure)).toBe(true)
  })

  test('times out after 30 s, or after its own time limit', async () => {
    jest.spyOn(globalThis, 'fetch').mockImplementation(
      (_, init) =>
        new Promise((_resolve, reject) => {
          init?.signal?.addEventListener('abort', () => reject(init.signal?.reason))
        }),
    )
    const outcomes = [api.door.query(), api.door.query({ timeoutMs: 5000 })].map((call) =>
      call.catch((error: Error) => `${error.message} after ${Date.now() - 1_000_000_000}`),
    )
    await jest.advanceTimersByTimeAsync(60_000)
    expect(await Promise.all(outcomes)).toEqual([
      'Timeout exceeded after 30000',
      'Timeout exceeded after 5000',
    ])
  })

  test.each([
    {
      case: 'accepts',
      good: ['renewed'],
      sent: ['first', 'renewed'],
      status: 200,
    },
    { case: 'refuses', good: [], sent: ['first', 'renewed'], status: 401 },
  ])('is retried once after a 401 (the service $case the new token)', async ({ good, sent, status }) => {
    const tokens: unknown[] = []
    jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
      const { Authorization } = { ...init?.headers } as Record<string, string>
      tokens.push(Authorization)
      return new Response('', { status: (good as unknown[]).includes(Authorization) ? 200 : 401 })
    })
    expect((await api.door.query()).status).toBe(status)
    expect(tokens).toEqual(sent)
  })

  test('waits until the viewer is known, unless its route is public', async () => {
    const sentUrls: string[] = []
    jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
      sentUrls.push(String(url))
      return new Response('in')
    })
    pauseRequests()
    const visit = api.door.query()
    await api.bell.query()
    expect(sentUrls).toEqual(['http://x/bell'])
    resumeRequests()
    await visit
    expect(sentUrls).toEqual(['http://x/bell', 'http://x/door'])
  })

  test.each([
    { from: '', to: 'bert', sent: 1 },
    { from: 'anna', to: 'anna', sent: 1 },
    { from: 'anna', to: 'bert', sent: 0 },
  ])(
    'made by "$from" is sent $sent times if the viewer is "$to" after the wait',
    async ({ from, to, sent }) => {
      const fetch = jest.spyOn(globalThis, 'fetch').mockReset().mockResolvedValue(new Response('in'))
      viewerId = from
      pauseRequests()
      const visit = api.door.query().catch((error: unknown) => error)
      viewerId = to
      resumeRequests()
      expect(isFetchError(await visit)).toBe(sent === 0)
      expect(fetch).toHaveBeenCalledTimes(sent)
    },
  )

  test.each([
    { result: 'response', arrive: () => Promise.resolve(new Response('in')) },
    { result: 'network error', arrive: () => Promise.reject(new TypeError('Failed to fetch')) },
  ])('fails with a `ViewerChangedError` if the viewer changes before the $result', async ({ arrive }) => {
    jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
      viewerId = 'bert'
      return arrive()
    })
    viewerId = 'anna'
    await expect(api.door.query()).rejects.toThrow(ViewerChangedError)
  })

  test('fails with a `ViewerChangedError` if the viewer changes during a failed renewal of the token', async () => {
    jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('', { status: 401 }))
    renewToken.mockImplementationOnce(async () => {
      viewerId = 'bert'
      return false
    })
    viewerId = 'anna'
    await expect(api.door.query()).rejects.toThrow(ViewerChangedError)
  })

  test('is not sent if it belongs to a previous viewer', async () => {
    const fetch = jest.spyOn(globalThis, 'fetch').mockReset()
    viewerId = 'bert'
    await expect(api.door.query({ viewerId: 'anna' })).rejects.toThrow(ViewerChangedError)
    expect(fetch).not.toHaveBeenCalled()
  })

  test('is not retried after a 401 if the viewer has changed', async () => {
    const fetch = jest.spyOn(globalThis, 'fetch').mockReset()
    fetch.mockImplementation(async () => {
      // Simulates a deleted account: further requests wait for the next viewer.
      pauseRequests()
      return new Response('', { status: 401 })
    })
    viewerId = 'anna'
    const visit = api.door.query().catch((error: unknown) => error)
    await jest.advanceTimersByTimeAsync(100)
    viewerId = 'bert'
    resumeRequests()
    expect(isFetchError(await visit)).toBe(true)
    // `sendErrorToSentry` doesn't report errors whose message contains "cancelled".
    expect(String(await visit)).toMatch(/cancelled/i)
    expect(fetch).toHaveBeenCalledTimes(1)
  })
})
