import { act, render } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { addToNavigationHistory, setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { DeepLinkNavigation } from './DeepLinkNavigation'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const navigations: string[] = []
const lookups: string[] = []
let status: number
let lookupMs: number

beforeEach(() => {
  jest.useFakeTimers()
  navigations.length = 0
  lookups.length = 0
  status = 200
  lookupMs = 0
  for (const name of ['push', 'replace', 'navigate'] as const) {
    jest.spyOn(router, name).mockImplementation((...[to]) => {
      navigations.push(`${name} ${typeof to === 'string' ? to : to.pathname}`)
    })
  }
  window.fetch = jest.fn(async (url: string) => {
    lookups.push(new URL(url).search)
    await new Promise((resolve) => setTimeout(resolve, lookupMs))
    return Response.json({ id: 7, slug: 'moonbound', title: 'Moonbound', coverUrl: '' }, { status })
  }) as unknown as typeof fetch
  store.dispatch(clearStore())
  render(
    <Provider store={store}>
      <DeepLinkNavigation />
    </Provider>,
  )
})
afterEach(() => jest.useRealTimers())

const showScreen = (pathname: string) =>
  store.dispatch(addToNavigationHistory({ pathname, params: {}, at: 0 }))
const follow = (screenName: string, params?: Record<string, string>) =>
  act(() => void store.dispatch(setDeeplinkNavigation({ screenName, params })))
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

test.each([
  { from: '/', to: ['/playlist', { slug: 'moonbound', seriesId: '7' }], navigation: 'push /playlist' },
  { from: '/playlist', to: ['/playlist', { seriesId: '7' }], navigation: 'replace /playlist' },
  {
    from: '/',
    to: ['/playlist', { seriesId: '7', source: 'notification' }],
    navigation: 'replace /playlist',
  },
  { from: '/', to: ['/more/wallet'], navigation: 'navigate /more/wallet' },
  { from: '/playlist', to: ['/more/wallet'], navigation: 'replace /more/wallet' },
  { from: '/more', to: ['/(tabs)/'], navigation: 'replace /(tabs)' },
] as const)(
  'on $from, opens $to with "$navigation"',
  async ({ from, to: [screenName, params], navigation }) => {
    follow(screenName, params)
    await pass(499)
    expect(navigations).toEqual([])
    // The navigation depends on the screen that is shown when the delay ends.
    showScreen(from)
    await pass(10)
    expect(navigations).toEqual([navigation])
    expect(store.getState().session.deeplinkNavigation).toBeUndefined()
  },
)

test('looks a series up by its slug if the link also has an id', async () => {
  follow('/playlist', { slug: 'moonbound', seriesId: '7' })
  await pass(510)
  expect(lookups).toEqual(['?slug=moonbound'])
})

test('replaces a player that the viewer has opened during the lookup', async () => {
  lookupMs = 2000
  follow('/playlist', { slug: 'moonbound' })
  await pass(1000)
  showScreen('/playlist')
  await pass(2000)
  expect(navigations).toEqual(['replace /playlist'])
})

test('does not open the series of a link if a newer link is followed during its lookup', async () => {
  lookupMs = 2000
  follow('/playlist', { slug: 'moonbound' })
  await pass(1000)
  follow('/more')
  await pass(3000)
  expect(navigations).toEqual(['navigate /more'])
})

test('does not navigate if the series is unknown', async () => {
  status = 404
  follow('/playlist', { seriesId: '7' })
  await pass(600)
  follow('/playlist', { seriesId: 'x' })
  await pass(600)
  expect(lookups).toEqual(['?seriesId=7'])
  expect(navigations).toEqual([])
})

test.each(['/playlist', '/more'])('does not report the credentials of a link to %s', async (screenName) => {
  follow(screenName, { seriesId: '7', token: 'secret' })
  await pass(510)
  expect(JSON.stringify(jest.mocked(trackInfo).mock.calls)).not.toContain('secret')
})
