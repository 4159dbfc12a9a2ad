import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { queryClient } from '@/client/queryClient'
import { signIn } from '@/client/signIn'
import type { SignInUser } from '@/platform/signIn/signIn'
import { CancelledSignIn } from '@/platform/signIn/signInProviders.types'
import { setSubscribedToMarketingEmails } from '@/state/slices/persistedLocalDataSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { authenticators } from './authenticators'
import { useSignInFlows } from './useSignInFlows'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('./authenticators', () => ({
  authenticators: {
    signInOrSignupWithLinking: jest.fn(),
    email: { isEmailAvailable: jest.fn(), login: jest.fn() },
  },
}))

const account = { uid: 'account', email: 'anna@example.com', providerData: [{}], metadata: {} } as SignInUser

/** The service's responses by the last segment of the request path. Requests to other paths fail. */
let responses: Record<string, Response | undefined>
const requests: { path: string; body?: unknown }[] = []

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(signIn, 'currentUser').mockReturnValue(account)
  jest.spyOn(signIn, 'idToken').mockResolvedValue({ token: 'token', expiresAt: Date.now() + 3_600_000 })
  jest.mocked(sendErrorToSentry).mockClear()
  requests.length = 0
  responses = {
    transfer: Response.json({
      success: true,
      result: { coins: { success: true }, progress: { success: true, progressUpdates: {} } },
    }),
    'handle-email-verification': Response.json('ok'),
    'track-event': Response.json({ success: true }),
    'marketing-channel-subscribe-status': Response.json({ value: 'empty' }),
    'subscribe-to-marketing-emails': new Response(null, { status: 204 }),
  }
  window.fetch = jest.fn(async (url: string, { body }: RequestInit) => {
    const path = new URL(url).pathname.split('/').at(-1) ?? ''
    requests.push({ path, body: body && JSON.parse(String(body)) })
    if (!responses[path]) throw new Error(`no response from ${path}`)
    return responses[path]
  }) as unknown as typeof fetch
})

function startAs(viewer: Partial<UserRecord>) {
  store.dispatch(setUser({ userId: 'viewer', email: null, providerData: [], ...viewer } as UserRecord))
  const onLoggedIn = jest.fn(() => requests.push({ path: 'closed' }))
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <Provider store={store}>{children}</Provider>
    </QueryClientProvider>
  )
  const onSignedUp = jest.fn()
  const { result } = renderHook(() => useSignInFlows({ onLoggedIn, onSignedUp }), { wrapper })
  return { flows: () => result.current, onLoggedIn, onSignedUp }
}

const reports = () => jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)
const google = jest.mocked(authenticators.signInOrSignupWithLinking)
const email = jest.mocked(authenticators.email)
const paths = () => requests.map(({ path }) => path)

test.each([
  { name: 'transfers the data of an anonymous viewer', viewer: {}, transfers: true, reported: [] },
  {
    name: 'does not transfer the data of a viewer with an account',
    viewer: { providerData: [{}] as never },
    transfers: false,
    reported: [],
  },
  {
    name: 'keeps the viewer signed in if the transfer fails',
    viewer: {},
    hasFailed: true,
    transfers: true,
    reported: ['LoginSideEffectsErrorInSocialLogin'],
  },
])('$name after a login', async ({ viewer, hasFailed, transfers, reported }) => {
  if (hasFailed) responses.transfer = undefined
  google.mockResolvedValue({ action: 'login', user: account })
  const { flows, onLoggedIn } = startAs(viewer)
  await act(() => flows().handleSocialLogin('google.com'))

  expect(onLoggedIn).toHaveBeenCalledTimes(1)
  expect(flows().isBusy).toBe(false)
  expect(requests.find(({ path }) => path === 'transfer')?.body).toEqual(
    transfers ? { fromUserId: 'viewer' } : undefined,
  )
  if (transfers) expect(paths().indexOf('transfer')).toBeLessThan(paths().indexOf('closed'))
  expect(reports()).toEqual(reported)
  // The store doesn't contain the account yet: `handleAuthState` stores it when the sign-in provider reports it.
  expect(store.getState().user.userId).toBe('viewer')
})

const own = { ...account, uid: 'viewer' }

test.each([
  { name: 'a linked account', enter: 'handleSocialLogin', action: 'signUpWithLinking' },
  { name: 'a linked account whose first response was lost', enter: 'handleSocialLogin', action: 'login' },
  { name: 'an email account whose first response was lost', enter: 'handleEmailLogin', action: 'login' },
] as const)('stores $name for the current viewer, and completes the sign-up', async ({ enter, action }) => {
  google.mockResolvedValue({ action, user: own })
  email.isEmailAvailable.mockResolvedValue(false)
  email.login.mockResolvedValue(own)
  const { flows, onLoggedIn, onSignedUp } = startAs({})
  await act(() =>
    enter === 'handleEmailLogin' ? flows()[enter]('anna@example.com', 'horse') : flows()[enter]('google.com'),
  )
  expect(store.getState().user).toMatchObject({ userId: 'viewer', email: 'anna@example.com' })
  expect(paths()).not.toContain('transfer')
  expect([onLoggedIn.mock.calls.length, onSignedUp.mock.calls.length]).toEqual([0, 1])
})

test('starts only one sign-up after two quick presses', async () => {
  email.isEmailAvailable.mockClear().mockResolvedValue(false)
  email.login.mockResolvedValue(account)
  const { flows, onLoggedIn } = startAs({})
  const { handleEmailLogin } = flows()
  await act(async () => {
    await Promise.all([1, 2].map(() => handleEmailLogin('anna@example.com', 'horse')))
  })
  expect(email.isEmailAvailable).toHaveBeenCalledTimes(1)
  expect(onLoggedIn).toHaveBeenCalledTimes(1)
})

test('reverts the marketing subscription if the service fails', async () => {
  responses['subscribe-to-marketing-emails'] = Response.json({}, { status: 500 })
  store.dispatch(setSubscribedToMarketingEmails({ subscribe: false }))
  google.mockResolvedValue({ action: 'signUpWithLinking', user: account })
  const { flows } = startAs({})
  await act(() => flows().handleSocialLogin('google.com'))
  await act(async () => {})
  expect(paths()).toContain('subscribe-to-marketing-emails')
  expect(store.getState().persistedLocalData.subscribedToMarketingEmails).toBe(false)
  expect(reports()).toEqual(['SubscribeToMarketingEmailsError'])
})

test('shows and reports no error if the viewer closes the provider’s window', async () => {
  google.mockRejectedValue(new CancelledSignIn())
  const { flows, onLoggedIn } = startAs({})
  await act(() => flows().handleSocialLogin('google.com'))
  expect([onLoggedIn.mock.calls, reports(), flows().isBusy]).toEqual([[], [], false])
  expect(flows().errorMessage).toBe('')
})

test.each([
  { code: 'auth/wrong-password', text: 'The password is invalid', reported: [] },
  { code: 'auth/invalid-credential', text: 'The password is invalid', reported: [] },
  { code: 'auth/user-disabled', text: 'Something went wrong', reported: ['EmailLoginError'] },
  {
    code: 'auth/network-request-failed',
    text: 'No connection. Check your internet and try again.',
    reported: ['EmailLoginError'],
  },
])('shows "$text" if a login fails with $code', async ({ code, text, reported }) => {
  email.isEmailAvailable.mockResolvedValue(false)
  email.login.mockRejectedValue(Object.assign(new Error('no'), { code }))
  const { flows } = startAs({})
  await act(() => flows().handleEmailLogin('anna@example.com', 'wrong'))
  expect([flows().errorMessage, reports(), flows().isBusy]).toEqual([text, reported, false])
})

test('shows the error of a social login, and clears it during the next attempt', async () => {
  google.mockRejectedValue(Object.assign(new Error('no'), { code: 'auth/network-request-failed' }))
  const { flows } = startAs({})
  await act(() => flows().handleSocialLogin('google.com'))
  const text = 'No connection. Check your internet and try again.'
  expect([flows().errorMessage, reports(), flows().isBusy]).toEqual([text, ['SocialLoginError'], false])

  let rejectLogin: (reason: Error) => void = () => {}
  google.mockReturnValue(new Promise((_, reject) => (rejectLogin = reject)))
  act(() => void flows().handleSocialLogin('google.com'))
  expect(flows().errorMessage).toBe('')
  await act(async () => rejectLogin(new Error('no')))
  expect(flows().errorMessage).toBe('Something went wrong')
})
