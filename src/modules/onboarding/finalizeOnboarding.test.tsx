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

let serviceAnswer: () => Promise<Response>
const answers = (status: number) => async () => new Response('"Success"', { status })
const requests = () =>
  jest.mocked(fetch).mock.calls.filter(([url]) => String(url).includes('finalize-onboarding'))
const payloadsOf = (event: string) =>
  jest.mocked(trackInfo).mock.calls.flatMap(([name, payload]) => (name === event ? [payload] : []))
const isFlagSet = () => store.getState().onboarding.didCompleteOnboarding

beforeEach(async () => {
  jest.mocked(trackInfo).mockReset()
  jest.mocked(getLaunchLink).mockReset().mockResolvedValue(null)
  serviceAnswer = answers(201)
  jest.spyOn(globalThis, 'fetch').mockImplementation(() => serviceAnswer())
  store.dispatch(clearStore())
  localStorage.remove('didCompleteOnboarding')
  localStorage.remove('shouldFinalizeOnboardingForNewUser')
  await secureStorage.remove('didCompleteOnboarding')
})

describe('finalising', () => {
  test.each([
    { case: 'accepted', answer: answers(201), isDone: true },
    { case: 'refused', answer: answers(500), isDone: false },
    { case: 'not answered', answer: () => Promise.reject(new TypeError('Failed to fetch')), isDone: false },
  ])('$case by the service', async ({ answer, isDone }) => {
    serviceAnswer = answer
    const ending = store.dispatch(finalizeOnboarding())
    expect(isFlagSet()).toBe(true)
    expect((await ending).payload).toMatchObject({ status: isDone ? 'success' : 'error' })
    expect(await secureStorage.get('didCompleteOnboarding')).toBe(true)
    expect(localStorage.get('didCompleteOnboarding') ?? false).toBe(isDone)
    expect(payloadsOf('onboarding-finalize_onboarding-error')).toHaveLength(isDone ? 0 : 1)
  })

  test.each([
    { case: 'the user after a sign-out', isWanted: true, isCompleted: false, count: 1 },
    { case: 'a first user', isWanted: undefined, isCompleted: false, count: 0 },
    { case: 'who has completed it', isWanted: true, isCompleted: true, count: 0 },
  ])('for $case: $count requests', async ({ isWanted, isCompleted, count }) => {
    if (isWanted) localStorage.save('shouldFinalizeOnboardingForNewUser', true)
    if (isCompleted) store.dispatch(setOnboardingFinished())
    await act(async () => void render(<OnboardingFinalizer />))
    expect(requests()).toHaveLength(count)
    expect(localStorage.get('shouldFinalizeOnboardingForNewUser')).toBe(count ? false : isWanted)
  })
})

describe('the decision at the start', () => {
  const decide = async () => {
    const { result } = renderHook(() => useOnboardingInit(), {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    })
    expect(result.current).toEqual({ onboardingIsLoading: true })
    await act(async () => {})
    return result
  }

  test.each([
    { case: 'a first start', isShown: true },
    {
      case: 'completed, says the store',
      prepare: () => store.dispatch(setOnboardingFinished()),
      isShown: false,
    },
    {
      case: 'completed, says the secure store',
      prepare: () => secureStorage.save('didCompleteOnboarding', true),
      isShown: false,
    },
  ])('$case', async ({ prepare, isShown }) => {
    await prepare?.()
    expect((await decide()).current).toEqual({ onboardingIsLoading: false, shouldShowOnboarding: isShown })
    expect(requests()).toHaveLength(0)
  })

  test('a launch link skips the first run, and its secrets stay out of the event', async () => {
    jest.mocked(getLaunchLink).mockResolvedValue('morvelatv://playlist?slug=a&token=secret')
    expect((await decide()).current.shouldShowOnboarding).toBe(false)
    expect(requests().length).toBeGreaterThan(0)
    expect(payloadsOf('onboarding_flow-finalizing-because-cold-start-deeplink')[0]).toEqual({
      initialUrl: 'morvelatv://playlist?slug=a&token=[REDACTED]',
    })
  })

  test('a link that arrives meanwhile wins over the run that it overtakes', async () => {
    jest.spyOn(secureStorage, 'get').mockResolvedValue(null as never)
    let tellLaunchLink = (_: null) => {}
    jest.mocked(getLaunchLink).mockReturnValue(new Promise((resolve) => (tellLaunchLink = resolve)))
    const result = await decide()
    await act(async () => void store.dispatch(setDeeplinkNavigation({ screenName: '/playlist' })))
    expect(result.current.shouldShowOnboarding).toBe(false)
    await act(async () => tellLaunchLink(null))
    expect(result.current.shouldShowOnboarding).toBe(false)
  })
})
