import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { signIn } from '@/client/signIn'
import { resetRetryQueue } from '@/client/testRetryQueue'
import type { SignInUser } from '@/platform/signIn/signIn'
import { setUserIdManuallyChangedTo } from '@/state/slices/persistedLocalDataSlice'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { clearStore } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { handleAuthState } from './handleAuthState'

jest.mock('@/client/signIn', () => ({
  signIn: {
    currentUser: jest.fn(),
    idToken: jest.fn(),
    signInAnonymously: jest.fn(),
    signInWithCustomToken: jest.fn(),
  },
}))
jest.mock('@/analytics/trackInfo')
jest.mock('@/analytics/sendErrorToSentry')

const provider = jest.mocked(signIn)
const user = { uid: 'current', email: null, providerData: [], metadata: {} } as unknown as SignInUser

/**
 * The service's responses to the requests for the device's user and for a sign-in token. Undefined simulates a lost
 * connection.
 */
let device: { status: number; body: unknown } | undefined
let token: { status: number; body: unknown } | undefined

const respond = (response: typeof device) =>
  response
    ? new Response(JSON.stringify(response.body), {
        status: response.status,
        headers: { 'content-type': 'application/json' },
      })
    : Promise.reject(new TypeError('Failed to fetch'))

const countRequests = (path: string) =>
  jest.mocked(fetch).mock.calls.filter(([url]) => String(url).includes(path)).length

async function handle(reported: SignInUser | null) {
  provider.currentUser.mockReturnValue(reported)
  const handled = handleAuthState(reported, { isOutdated: () => false })
  await jest.advanceTimersByTimeAsync(60_000)
  await handled
}

beforeEach(async () => {
  jest.useFakeTimers()
  resetRetryQueue()
  device = { status: 404, body: 'Not Found' }
  token = { status: 200, body: { token: 'custom' } }
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    if (String(url).includes('get-user-from-device')) return respond(device)
    if (String(url).includes('get-token')) return respond(token)
    return respond({ status: 201, body: 'Success' })
  })
  provider.idToken.mockResolvedValue({ token: 'id-token', expiresAt: Date.now() + 3_600_000 })
  provider.signInAnonymously.mockReset().mockResolvedValue({} as never)
  provider.signInWithCustomToken.mockReset().mockResolvedValue({} as never)
  store.dispatch(clearStore())
  localStorage.remove('bypassBackupUserId')
  for (const key of ['userId', 'firebaseProjectId'] as const) await secureStorage.remove(key)
})

test.each([
  { case: 'the provider reports a user', reported: user, signsIn: [] },
  { case: 'this is the first launch', reported: null, signsIn: ['anonymously'] },
  {
    case: 'the service knows the device',
    reported: null,
    prepare: () => {
      device = { status: 200, body: { userId: 'old', didCompleteOnboarding: true } }
    },
    signsIn: ['custom'],
  },
  {
    case: 'the device’s user belongs to another project',
    reported: null,
    prepare: () => {
      device = { status: 200, body: { userId: 'old', firebaseProjectId: 'other' } }
    },
    signsIn: ['anonymously'],
  },
  {
    case: 'the secure storage contains a user id',
    reported: null,
    prepare: () => secureStorage.save('userId', 'old'),
    signsIn: ['custom'],
  },
  {
    case: 'the service has no token for the backup user',
    reported: null,
    prepare: () => {
      token = { status: 404, body: 'User Not Found' }
      return secureStorage.save('userId', 'old')
    },
    signsIn: ['anonymously'],
  },
  {
    case: 'the last user has signed out',
    reported: null,
    prepare: () => {
      localStorage.save('bypassBackupUserId', true)
      return secureStorage.save('userId', 'old')
    },
    signsIn: ['anonymously'],
  },
  {
    case: 'a tester has chosen another user',
    reported: user,
    prepare: () => void store.dispatch(setUserIdManuallyChangedTo('chosen')),
    signsIn: ['custom'],
  },
])('signs in as $signsIn if $case', async ({ reported, prepare, signsIn }) => {
  await prepare?.()
  await handle(reported)

  const signIns = [
    ...provider.signInAnonymously.mock.calls.map(() => 'anonymously'),
    ...provider.signInWithCustomToken.mock.calls.map(([token]) => token),
  ]
  expect(signIns).toEqual(signsIn)
  // New users aren't stored here, because the mocked sign-in provider doesn't report them.
  expect(store.getState().user.status).toBe(signsIn.length === 0 ? 'signedIn' : 'idle')
})

test.each([
  { uid: 'next', keeps: false },
  { uid: 'current', keeps: true },
])(
  'keeps the progress and the cached responses if the next user is "$uid": $keeps',
  async ({ keeps, uid }) => {
    await handle(user)
    store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true }))
    queryClient.setQueryData(queryKeys.wallet.get('current').queryKey, { status: 200 })
    await handle({ ...user, uid })
    expect(7 in store.getState().seriesProgress).toBe(keeps)
    expect(queryClient.getQueryData(queryKeys.wallet.get('current').queryKey) !== undefined).toBe(keeps)
    expect(store.getState().user.userId).toBe(uid)
  },
)

test('creates no user for an outdated report', async () => {
  provider.currentUser.mockReturnValue(null)
  let isOutdated = false
  const handled = handleAuthState(null, { isOutdated: () => isOutdated })
  isOutdated = true
  await jest.advanceTimersByTimeAsync(60_000)
  await handled
  expect(provider.signInAnonymously).not.toHaveBeenCalled()
})

test('skips the onboarding if the device has finished it before', async () => {
  device = { status: 200, body: { userId: 'old', didCompleteOnboarding: true } }
  await handle(null)
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(true)
})

const oldUser = { status: 200, body: { userId: 'old' } }
const captivePortal = { status: 200, body: '<html>Room number?</html>' }
test.each<{ fault: string; deviceResponse?: typeof device; tokenResponse?: typeof token; code?: string }>([
  { fault: 'there is no response for the device', deviceResponse: undefined },
  { fault: 'the device request is rate-limited', deviceResponse: { status: 429, body: '' } },
  { fault: 'a captive portal responds to the device request', deviceResponse: captivePortal },
  { fault: 'there is no response for the token', deviceResponse: oldUser, tokenResponse: undefined },
  { fault: 'the token request fails', deviceResponse: oldUser, tokenResponse: { status: 500, body: '' } },
  {
    fault: 'a captive portal responds to the token request',
    deviceResponse: oldUser,
    tokenResponse: captivePortal,
  },
  {
    fault: 'the sign-in provider does not respond',
    deviceResponse: oldUser,
    code: 'auth/network-request-failed',
  },
])('retries instead of creating a new account while $fault', async ({ fault: _, code, ...responses }) => {
  const goodToken = token
  device = 'deviceResponse' in responses ? responses.deviceResponse : oldUser
  if ('tokenResponse' in responses) token = responses.tokenResponse
  if (code) provider.signInWithCustomToken.mockRejectedValueOnce({ code }).mockRejectedValueOnce({ code })
  setTimeout(() => {
    device = oldUser
    token = goodToken
  }, 1500)
  await handle(null)
  // Each attempt requests the device's user again.
  expect(countRequests('get-user-from-device')).toBeGreaterThan(2)
  expect(provider.signInWithCustomToken).toHaveBeenLastCalledWith('custom')
  expect(provider.signInAnonymously).not.toHaveBeenCalled()
})

test.each([60_000, 120_000, 180_000])(
  'signs in at the first launch within 15 s after an outage of %d ms, which gets few requests',
  async (outageMs) => {
    device = { status: 503, body: '' }
    provider.currentUser.mockReturnValue(null)
    void handleAuthState(null, { isOutdated: () => false })
    await jest.advanceTimersByTimeAsync(60_000)
    const before = jest.mocked(fetch).mock.calls.length
    await jest.advanceTimersByTimeAsync(outageMs - 60_000)
    const requests = jest.mocked(fetch).mock.calls.length - before
    expect(requests).toBeLessThanOrEqual((5 * (outageMs - 60_000)) / 60_000)
    expect(provider.signInAnonymously).not.toHaveBeenCalled()
    device = { status: 404, body: 'Not Found' }
    await jest.advanceTimersByTimeAsync(15_000)
    expect(provider.signInAnonymously).toHaveBeenCalledTimes(1)
  },
)

test('creates a new account if the provider refuses the old one', async () => {
  device = oldUser
  provider.signInWithCustomToken.mockRejectedValue({ code: 'auth/user-disabled' })
  await handle(null)
  expect(provider.signInAnonymously).toHaveBeenCalledTimes(1)
})

test('retries an anonymous sign-in, and remembers the sign-out before it until then', async () => {
  localStorage.save('bypassBackupUserId', true)
  const bypassAtEachAttempt: unknown[] = []
  provider.signInAnonymously.mockImplementation(async () => {
    bypassAtEachAttempt.push(localStorage.get('bypassBackupUserId'))
    if (bypassAtEachAttempt.length < 3) throw new Error('no network')
    return {} as never
  })
  await handle(null)
  expect(bypassAtEachAttempt).toEqual([true, true, true])
  expect(localStorage.get('bypassBackupUserId')).toBeUndefined()
})

test('stores the user without a token if it fails to load', async () => {
  provider.idToken.mockRejectedValue(new Error('no network'))
  await handle(user)
  expect(store.getState().user).toMatchObject({ status: 'signedIn', userId: 'current', backupIdToken: '' })
})

test('does not store a user if another has signed in while the token was loading', async () => {
  provider.idToken.mockImplementation(async () => {
    provider.currentUser.mockReturnValue({ ...user, uid: 'next' })
    return { token: 'late', expiresAt: 0 }
  })
  await handle(user)
  expect(store.getState().user.status).toBe('idle')
})
