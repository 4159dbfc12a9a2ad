import { router } from 'expo-router'
import { trackInfo } from '@/analytics/trackInfo'
import { setOnboardingFinished } from '@/state/slices/onboardingSlice'
import { markAsInitialized, setConsentFlowCompleted } from '@/state/slices/oneTrustSlice'
import { addToNavigationHistory, finalizeAppStartup } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { handleLink } from './handleLink'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const site = 'https://www.morvelatv.example'
const moves: unknown[] = []
const session = () => store.getState().session
const hop = () => session().deeplinkNavigation
const goTo = (pathname: string) => store.dispatch(addToNavigationHistory({ pathname, params: {}, at: 0 }))
const tracked = () => jest.mocked(trackInfo).mock.calls

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  moves.length = 0
  for (const name of ['push', 'replace', 'back', 'dismissAll'] as const) {
    jest.spyOn(router, name).mockImplementation((...[to]: unknown[]) => {
      moves.push(to ? [name, to] : name)
    })
  }
  jest.spyOn(router, 'canDismiss').mockReturnValue(true)
  jest.spyOn(router, 'canGoBack').mockReturnValue(true)
  store.dispatch(clearStore())
  store.dispatch(setConsentFlowCompleted(true))
})
afterEach(() => jest.useRealTimers())

test.each([
  [
    'seriesId=7&shelfSlug=new&episodeNumber=3',
    '/playlist',
    { seriesId: '7', episodeNumber: '3', source: 'deeplink-listener' },
  ],
  ['slug=moonbound', '/playlist', { slug: 'moonbound', source: 'deeplink-listener' }],
  ['seriesId=&shelfSlug=new', '/shelves', { slug: 'new', source: 'deeplink-listener' }],
  ['path=more/wallet', '/more/wallet', undefined],
  ['path=%2Fsummary%3FseriesId%3D5', '/summary?seriesId=5', undefined],
  ['path=/', '/(tabs)', undefined],
  ['', '/(tabs)', undefined],
])('a link with %j leads on', (query, screenName, params) => {
  void handleLink(`${site}/?${query}`, 'background')
  expect(hop()).toEqual({ screenName, params })
  expect(moves).toEqual(['dismissAll'])
})

test('a screen with a stack of its own is left first', () => {
  goTo('/sign-in')
  void handleLink(`${site}/?slug=moonbound`, 'background')
  expect(moves).toEqual(['back', 'dismissAll'])
})

test('before the navigation stands nothing is dismissed, and the link is kept', () => {
  jest.mocked(router.canDismiss).mockReturnValue(false)
  void handleLink(`${site}/?slug=moonbound`, 'inactive')
  expect(moves).toEqual([])
  expect(hop()?.params?.slug).toBe('moonbound')
})

test.each(['due', 'on screen'])('with the first run %s only the launch link counts', (state) => {
  if (state === 'due') store.dispatch(finalizeAppStartup({ isAppReady: true, shouldShowOnboarding: true }))
  else goTo('/onboarding/intro')
  void handleLink(`${site}/?slug=moonbound&token=abc`, 'background')
  expect(tracked().map(([name]) => name)).toEqual(['standard-deeplink-received'])
  expect(JSON.stringify(tracked())).not.toContain('abc')
  expect(hop()).toBeUndefined()
  void handleLink(`${site}/?slug=moonbound`, 'inactive')
  expect(hop()).toBeDefined()
})

test('a link counts as soon as the first player has come', () => {
  store.dispatch(finalizeAppStartup({ isAppReady: true, shouldShowOnboarding: true }))
  store.dispatch(setOnboardingFinished())
  goTo('/playlist')
  void handleLink(`${site}/?slug=moonbound`, 'background')
  expect(hop()).toBeDefined()
})

test("the app's own links open half a second later, each by itself, whatever consent says", async () => {
  store.dispatch(setConsentFlowCompleted(false))
  void handleLink('morvelatv://more/wallet?from=mail', 'background')
  void handleLink('morvelatv://(tabs)/', 'background')
  await jest.advanceTimersByTimeAsync(499)
  expect(moves).toEqual(['dismissAll', 'dismissAll'])
  await jest.advanceTimersByTimeAsync(1)
  expect(moves.slice(2)).toEqual([
    ['push', { pathname: '/more/wallet', params: { from: 'mail' } }],
    ['replace', '/(tabs)'],
  ])
  expect(tracked()).toEqual([])
})

test("Google's answer to a sign-in is nobody else's", () => {
  void handleLink('com.googleusercontent.apps.1-a:/oauth2callback?code=secret', 'background')
  expect(moves).toEqual([])
  expect(tracked()).toEqual([])
})

test('until consent is settled the newest link waits, with where it came from', () => {
  store.dispatch(setConsentFlowCompleted(false))
  goTo('/more')
  void handleLink(`${site}/`, 'background')
  expect(session().queuedDeeplinkPendingConsent).toBeUndefined()
  for (const slug of ['the_wrong_groom', 'moonbound']) void handleLink(`${site}/?slug=${slug}`, 'background')
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  expect(hop()).toBeUndefined()
  expect(moves).toEqual([])
  store.dispatch(setConsentFlowCompleted(true))
  expect(hop()?.params).toEqual({ slug: 'moonbound', source: 'deeplink-listener' })
  expect(session().sessionDeeplinks).toEqual([{ slug: 'moonbound' }])
  expect(session().queuedDeeplinkPendingConsent).toBeUndefined()
})
