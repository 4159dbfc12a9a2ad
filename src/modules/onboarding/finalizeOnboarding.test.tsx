import { act, render, renderHook } from '@testing-library/react'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { getLaunchLink } from '@/platform/links/links'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { finalizeOnboarding } from './finalizeOnboarding'
import { OnboardingFinalizer } from './OnboardingFinalizer'
import { useOnboardingInit } from './useOnboardingInit'

jest.mock('@/analytics/trackInfo')
jest.mock('@/platform/links/links')

let respond: () => Promise<Response>
const respondWith = (status: number) => async () => new Response('"Success"', { status })
const requests = () =>
  jest.mocked(fetch).mock.calls.filter(([url]) => String(url).includes('finalize-onboarding'))
const payloadsOf = (event: string) =>
  jest.mocked(trackInfo).mock.calls.flatMap(([name, payload]) => (name === event ? [payload] : []))
const isFlagSet = () => store.getState().onboarding.didCompleteOnboarding

beforeEach(async () => {
  jest.mocked(trackInfo).mockReset()
  jest.mocked(getLaunchLink).mockReset().mockResolvedValue(null)
  respond = respondWith(201)
  jest.spyOn(globalThis, 'fetch').mockImplementation(() => respond())
  store.dispatch(clearStore())
  localStorage.remove('didCompleteOnboarding')
  localStorage.remove('shouldFinalizeOnboardingForNewUser')
  await secureStorage.remove('didCompleteOnboarding')
})

describe('finalizeOnboarding', () => {
  test.each([
    { case: 'accepts it', response: respondWith(201), isDone: true },
    { case: 'returns an error', response: respondWith(500), isDone: false },
    {
      case: 'cannot be reached',
      response: () => Promise.reject(new TypeError('Failed to fetch')),
      isDone: false,
    },
  ])('marks onboarding as completed on the device, if the service $case', async ({ response, isDone }) => {
    respond = response
    const ending = store.dispatch(finalizeOnboarding())
    expect(isFlagSet()).toBe(true)
    expect((await ending).payload).toMatchObject({ status: isDone ? 'success' : 'error' })
    expect(await secureStorage.get('didCompleteOnboarding')).toBe(true)
    expect(localStorage.get('didCompleteOnboarding') ?? false).toBe(isDone)
    expect(payloadsOf('onboarding-finalize_onboarding-error')).toHaveLength(isDone ? 0 : 1)
  })

  test.each([
    { case: 'the next user after a sign-out', isWanted: true, isCompleted: false, count: 1 },
    { case: 'the first user', isWanted: undefined, isCompleted: false, count: 0 },
    { case: 'a user who has completed onboarding', isWanted: true, isCompleted: true, count: 0 },
  ])(
    'is called by `OnboardingFinalizer` for $case: $count times',
    async ({ isWanted, isCompleted, count }) => {
      if (isWanted) localStorage.save('shouldFinalizeOnboardingForNewUser', true)
      if (isCompleted) store.dispatch(setOnboardingFinished())
      await act(async () => void render(<OnboardingFinalizer />))
      expect(requests()).toHaveLength(count)
      expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBe(count ? false : isWanted)
    },
  )
})

describe('useOnboardingInit', () => {
  const decide = async () => {
    const { result } = renderHook(() => useOnboardingInit(), {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    })
    expect(result.current).toEqual({ onboardingIsLoading: true })
    await act(async () => {})
    return result
  }

  test.each([
    { case: 'at the first launch', isShown: true },
    {
      case: 'if the store says that it was completed',
      prepare: () => store.dispatch(setOnboardingFinished()),
      isShown: false,
    },
    {
      case: 'if the secure storage says that it was completed',
      prepare: () => secureStorage.save('didCompleteOnboarding', true),
      isShown: false,
    },
  ])('$case, shows onboarding: $isShown', async ({ prepare, isShown }) => {
    await prepare?.()
    expect((await decide()).current).toEqual({ onboardingIsLoading: false, shouldShowOnboarding: isShown })
    expect(requests()).toHaveLength(0)
  })

  test('skips onboarding after a launch link, and tracks the link without its secrets', async () => {
    jest.mocked(getLaunchLink).mockResolvedValue('morvelatv://playlist?slug=a&token=secret')
    expect((await decide()).current.shouldShowOnboarding).toBe(false)
    expect(requests().length).toBeGreaterThan(0)
    expect(payloadsOf('onboarding_flow-finalizing-because-cold-start-deeplink')[0]).toEqual({
      initialUrl: 'morvelatv://playlist?slug=a&token=[REDACTED]',
    })
  })

  test('skips onboarding if a link arrives before the launch link is known', async () => {
    jest.spyOn(secureStorage, 'get').mockResolvedValue(null as never)
    let resolveLaunchLink = (_: null) => {}
    jest.mocked(getLaunchLink).mockReturnValue(new Promise((resolve) => (resolveLaunchLink = resolve)))
    const result = await decide()
    await act(async () => void store.dispatch(setDeeplinkNavigation({ screenName: '/playlist' })))
    expect(result.current.shouldShowOnboarding).toBe(false)
    await act(async () => resolveLaunchLink(null))
    expect(result.current.shouldShowOnboarding).toBe(false)
  })
})
