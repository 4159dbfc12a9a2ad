import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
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

/** What the service answers to the two questions of the sign-in; no answer stands for a lost connection. */
let device: { status: number; body: unknown } | undefined
let token: { status: number; body: unknown } | undefined

const answer = (given: typeof device) =>
  given
    ? new Response(JSON.stringify(given.body), {
        status: given.status,
        headers: { 'content-type': 'application/json' },
      })
    : Promise.reject(new TypeError('Failed to fetch'))

const asked = (path: string) =>
  jest.mocked(fetch).mock.calls.filter(([url]) => String(url).includes(path)).length

async function handle(reported: SignInUser | null) {
  provider.currentUser.mockReturnValue(reported)
  const handled = handleAuthState(reported, { isOvertaken: () => false })
  await jest.advanceTimersByTimeAsync(60_000)
  await handled
}

beforeEach(async () => {
  jest.useFakeTimers()
  device = { status: 404, body: 'Not Found' }
  token = { status: 200, body: { token: 'custom' } }
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    if (String(url).includes('get-user-from-device')) return answer(device)
    if (String(url).includes('get-token')) return answer(token)
    return answer({ status: 201, body: 'Success' })
  })
  provider.idToken.mockResolvedValue({ token: 'id-token', expiresAt: Date.now() + 3_600_000 })
  provider.signInAnonymously.mockReset().mockResolvedValue({} as never)
  provider.signInWithCustomToken.mockReset().mockResolvedValue({} as never)
  store.dispatch(clearStore())
  localStorage.remove('bypassBackupUserId')
  for (const key of ['userId', 'firebaseProjectId'] as const) await secureStorage.remove(key)
})

test.each([
  { case: 'a user is reported', reported: user, signsIn: [] },
  { case: 'a first start', reported: null, signsIn: ['anonymously'] },
  {
    case: 'a device that the service knows',
    reported: null,
    prepare: () => {
      device = { status: 200, body: { userId: 'old', didCompleteOnboarding: true } }
    },
    signsIn: ['custom'],
  },
  {
    case: 'a device whose user is of another project',
    reported: null,
    prepare: () => {
      device = { status: 200, body: { userId: 'old', firebaseProjectId: 'other' } }
    },
    signsIn: ['anonymously'],
  },
  {
    case: 'a user id kept in the secure store',
    reported: null,
    prepare: () => secureStorage.save('userId', 'old'),
    signsIn: ['custom'],
  },
  {
    case: 'a backup user for whom no token is issued',
    reported: null,
    prepare: () => {
      token = { status: 404, body: 'User Not Found' }
      return secureStorage.save('userId', 'old')
    },
    signsIn: ['anonymously'],
  },
  {
    case: 'after a sign-out',
    reported: null,
    prepare: () => {
      localStorage.save('bypassBackupUserId', true)
      return secureStorage.save('userId', 'old')
    },
    signsIn: ['anonymously'],
  },
  {
    case: 'a tester has switched to another user',
    reported: user,
    prepare: () => void store.dispatch(setUserIdManuallyChangedTo('chosen')),
    signsIn: ['custom'],
  },
])('$case', async ({ reported, prepare, signsIn }) => {
  await prepare?.()
  await handle(reported)

  const happened = [
    ...provider.signInAnonymously.mock.calls.map(() => 'anonymously'),
    ...provider.signInWithCustomToken.mock.calls.map(([given]) => given),
  ]
  expect(happened).toEqual(signsIn)
  // After a sign-in, the provider reports the new user, who is only stored then.
  expect(store.getState().user.status).toBe(signsIn.length === 0 ? 'signedIn' : 'idle')
})

test.each([
  { next: 'somebody else', ...user, uid: 'next', keeps: false },
  { next: 'the same viewer again', ...user, keeps: true },
])('what was watched and $next', async ({ keeps, ...next }) => {
  await handle(user)
  store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true }))
  queryClient.setQueryData(queryKeys.wallet.get('current').queryKey, { status: 200 })
  await handle(next)
  expect(7 in store.getState().seriesProgress).toBe(keeps)
  expect(queryClient.getQueryData(queryKeys.wallet.get('current').queryKey) !== undefined).toBe(keeps)
  expect(store.getState().user.userId).toBe(next.uid)
})

test('a run that a newer report has overtaken makes no user', async () => {
  provider.currentUser.mockReturnValue(null)
  let isOvertaken = false
  const handled = handleAuthState(null, { isOvertaken: () => isOvertaken })
  isOvertaken = true
  await jest.advanceTimersByTimeAsync(60_000)
  await handled
  expect(provider.signInAnonymously).not.toHaveBeenCalled()
})

test('a known device brings its finished onboarding back', async () => {
  device = { status: 200, body: { userId: 'old', didCompleteOnboarding: true } }
  await handle(null)
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(true)
})

const oldUser = { status: 200, body: { userId: 'old' } }
const hotelPage = { status: 200, body: '<html>Room number?</html>' }
test.each<{ fault: string; deviceAnswer?: typeof device; tokenAnswer?: typeof token; code?: string }>([
  { fault: 'the look-up gets no answer', deviceAnswer: undefined },
  { fault: 'the look-up is refused for a while', deviceAnswer: { status: 429, body: '' } },
  { fault: 'the look-up is answered by a hotel', deviceAnswer: hotelPage },
  { fault: 'the token gets no answer', deviceAnswer: oldUser, tokenAnswer: undefined },
  { fault: 'the token route fails', deviceAnswer: oldUser, tokenAnswer: { status: 500, body: '' } },
  { fault: 'the token is a hotel page', deviceAnswer: oldUser, tokenAnswer: hotelPage },
  { fault: 'the provider is out of reach', deviceAnswer: oldUser, code: 'auth/network-request-failed' },
])('the old account waits while $fault', async ({ fault: _, code, ...answers }) => {
  const goodToken = token
  device = 'deviceAnswer' in answers ? answers.deviceAnswer : oldUser
  if ('tokenAnswer' in answers) token = answers.tokenAnswer
  if (code) provider.signInWithCustomToken.mockRejectedValueOnce({ code }).mockRejectedValueOnce({ code })
  setTimeout(() => {
    device = oldUser
    token = goodToken
  }, 1500)
  await handle(null)
  // Each try starts at the look-up.
  expect(asked('get-user-from-device')).toBe(3)
  expect(provider.signInWithCustomToken).toHaveBeenLastCalledWith('custom')
  expect(provider.signInAnonymously).not.toHaveBeenCalled()
})

test('an account that the provider refuses gives way to a new one', async () => {
  device = oldUser
  provider.signInWithCustomToken.mockRejectedValue({ code: 'auth/user-disabled' })
  await handle(null)
  expect(provider.signInAnonymously).toHaveBeenCalledTimes(1)
})

test('a sign-in without a network is tried again, and a sign-out stays remembered until it has worked', async () => {
  localStorage.save('bypassBackupUserId', true)
  const rememberedAtEachTry: unknown[] = []
  provider.signInAnonymously.mockImplementation(async () => {
    rememberedAtEachTry.push(localStorage.get('bypassBackupUserId'))
    if (rememberedAtEachTry.length < 3) throw new Error('no network')
    return {} as never
  })
  await handle(null)
  expect(rememberedAtEachTry).toEqual([true, true, true])
  expect(localStorage.get('bypassBackupUserId')).toBeUndefined()
})

test('a token that can not be read records the user without one', async () => {
  provider.idToken.mockRejectedValue(new Error('no network'))
  await handle(user)
  expect(store.getState().user).toMatchObject({ status: 'signedIn', userId: 'current', backupIdToken: '' })
})

test('a user who has been replaced meanwhile is not recorded', async () => {
  provider.idToken.mockImplementation(async () => {
    provider.currentUser.mockReturnValue({ ...user, uid: 'next' })
    return { token: 'late', expiresAt: 0 }
  })
  await handle(user)
  expect(store.getState().user.status).toBe('idle')
})
