import { router } from 'expo-router'
import { trackInfo } from '@/analytics/trackInfo'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { markAsInitialized, setConsentFlowCompleted } from '@/state/slices/oneTrustSlice'
import { addToNavigationHistory, finalizeAppStartup } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { registerDeepLinkListeners } from './handleDeeplink'
import { handleLink } from './handleLink'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const site = 'https://www.morvelatv.example'
const navigations: unknown[] = []
const session = () => store.getState().session
const destination = () => session().deeplinkNavigation
const showScreen = (pathname: string) =>
  store.dispatch(addToNavigationHistory({ pathname, params: {}, at: 0 }))
const tracked = () => jest.mocked(trackInfo).mock.calls

let now = 0

registerDeepLinkListeners()

beforeEach(() => {
  now += 60_000
  jest.useFakeTimers({ now })
  jest.clearAllMocks()
  navigations.length = 0
  for (const name of ['push', 'replace', 'back', 'dismissAll'] as const) {
    jest.spyOn(router, name).mockImplementation((...[to]: unknown[]) => {
      navigations.push(to ? [name, to] : name)
    })
  }
  jest.spyOn(router, 'canDismiss').mockReturnValue(true)
  jest.spyOn(router, 'canGoBack').mockReturnValue(true)
  store.dispatch(clearStore())
  store.dispatch(setConsentFlowCompleted(true))
})
afterEach(() => jest.useRealTimers())

test('stores the destination of a web link, and dismisses all screens', () => {
  void handleLink(`${site}/?seriesId=7&episodeNumber=3`, 'background')
  expect(destination()).toEqual({
    screenName: '/playlist',
    params: { seriesId: '7', episodeNumber: '3', source: 'deeplink-listener' },
  })
  expect(navigations).toEqual(['dismissAll'])
})

test('goes back from a screen with its own stack before dismissing the others', () => {
  showScreen('/sign-in')
  void handleLink(`${site}/?slug=moonbound`, 'background')
  expect(navigations).toEqual(['back', 'dismissAll'])
})

test('stores the destination even if the navigation is not mounted yet', () => {
  jest.mocked(router.canDismiss).mockReturnValue(false)
  void handleLink(`${site}/?slug=moonbound`, 'inactive')
  expect(navigations).toEqual([])
  expect(destination()?.params?.slug).toBe('moonbound')
})

test.each(['due', 'on screen'])('only follows the launch link while onboarding is %s', (state) => {
  if (state === 'due') store.dispatch(finalizeAppStartup({ isAppReady: true, shouldShowOnboarding: true }))
  else showScreen('/onboarding/intro')
  void handleLink(`${site}/?slug=moonbound&token=abc`, 'background')
  expect(tracked().map(([name]) => name)).toEqual(['standard-deeplink-received'])
  expect(JSON.stringify(tracked())).not.toContain('abc')
  expect(destination()).toBeUndefined()
  void handleLink(`${site}/?slug=moonbound`, 'inactive')
  expect(destination()).toBeDefined()
})

test('follows links again as soon as onboarding has led to the first player', () => {
  store.dispatch(finalizeAppStartup({ isAppReady: true, shouldShowOnboarding: true }))
  store.dispatch(setOnboardingFinished())
  showScreen('/playlist')
  void handleLink(`${site}/?slug=moonbound`, 'background')
  expect(destination()).toBeDefined()
})

test("opens the app's own links after half a second, even without consent", async () => {
  store.dispatch(setConsentFlowCompleted(false))
  void handleLink('morvelatv://more/wallet?from=mail', 'background')
  void handleLink('morvelatv://(tabs)/', 'background')
  await jest.advanceTimersByTimeAsync(499)
  expect(navigations).toEqual(['dismissAll', 'dismissAll'])
  await jest.advanceTimersByTimeAsync(1)
  expect(navigations.slice(2)).toEqual([
    ['push', { pathname: '/more/wallet', params: { from: 'mail' } }],
    ['replace', { pathname: '/(tabs)', params: {} }],
  ])
  expect(tracked()).toEqual([])
})

test.each(['morvelatv://playlist?slug=moonbound', `${site}/?slug=moonbound`])(
  'follows %s once if it is opened twice within a second',
  async (link) => {
    void handleLink(link, 'background')
    await jest.advanceTimersByTimeAsync(900)
    const { length } = navigations
    void handleLink(link, 'background')
    await jest.advanceTimersByTimeAsync(2000)
    expect(navigations).toHaveLength(length)
    void handleLink(link, 'background')
    await jest.advanceTimersByTimeAsync(500)
    expect(navigations).toHaveLength(2 * length)
  },
)

test('ignores the redirect of a Google sign-in, which contains a secret', () => {
  void handleLink('com.googleusercontent.apps.1-a:/oauth2callback?code=secret', 'background')
  expect(navigations).toEqual([])
  expect(tracked()).toEqual([])
})

test('keeps the newest link until the viewer has decided on consent', () => {
  store.dispatch(setConsentFlowCompleted(false))
  showScreen('/more')
  void handleLink(`${site}/`, 'background')
  expect(session().queuedDeeplinkPendingConsent).toBeUndefined()
  for (const slug of ['the_wrong_groom', 'moonbound']) void handleLink(`${site}/?slug=${slug}`, 'background')
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  expect(destination()).toBeUndefined()
  expect(navigations).toEqual([])
  store.dispatch(setConsentFlowCompleted(true))
  expect(destination()?.params).toEqual({ slug: 'moonbound', source: 'deeplink-listener' })
  expect(session().sessionDeeplinks).toEqual([{ slug: 'moonbound' }])
  expect(session().queuedDeeplinkPendingConsent).toBeUndefined()
})
