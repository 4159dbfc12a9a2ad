import { act, render } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { addToNavigationHistory, setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { DeepLinkNavigation } from './DeepLinkNavigation'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const moves: string[] = []
const asked: string[] = []
let status: number

beforeEach(() => {
  jest.useFakeTimers()
  moves.length = 0
  asked.length = 0
  status = 200
  for (const name of ['push', 'replace', 'navigate'] as const) {
    jest.spyOn(router, name).mockImplementation((...[to]) => {
      moves.push(`${name} ${typeof to === 'string' ? to : to.pathname}`)
    })
  }
  window.fetch = jest.fn(async (url: string) => {
    asked.push(new URL(url).search)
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

const goTo = (pathname: string) => store.dispatch(addToNavigationHistory({ pathname, params: {}, at: 0 }))
const hopTo = (screenName: string, params?: Record<string, string>) =>
  act(() => void store.dispatch(setDeeplinkNavigation({ screenName, params })))
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

test.each([
  { from: '/', hop: ['/playlist', { slug: 'moonbound', seriesId: '7' }], move: 'push /playlist' },
  { from: '/playlist', hop: ['/playlist', { seriesId: '7' }], move: 'replace /playlist' },
  { from: '/', hop: ['/playlist', { seriesId: '7', source: 'notification' }], move: 'replace /playlist' },
  { from: '/', hop: ['/more/wallet'], move: 'navigate /more/wallet' },
  { from: '/playlist', hop: ['/more/wallet'], move: 'replace /more/wallet' },
  { from: '/more', hop: ['/(tabs)/'], move: 'replace /(tabs)' },
] as const)('from $from $hop leads on with "$move"', async ({ from, hop: [screenName, params], move }) => {
  hopTo(screenName, params)
  await pass(499)
  expect(moves).toEqual([])
  // Only now does it matter where the viewer is.
  goTo(from)
  await pass(10)
  expect(moves).toEqual([move])
  expect(store.getState().session.deeplinkNavigation).toBeUndefined()
})

test('a series is asked for by one name, and a link that comes meanwhile is followed, too', async () => {
  hopTo('/playlist', { slug: 'moonbound', seriesId: '7' })
  await pass(500)
  hopTo('/more')
  await pass(500)
  expect(asked).toEqual(['?slug=moonbound'])
  expect(moves).toEqual(['push /playlist', 'navigate /more'])
})

test('an unknown series opens nothing', async () => {
  status = 404
  hopTo('/playlist', { seriesId: '7' })
  await pass(600)
  hopTo('/playlist', { seriesId: 'x' })
  await pass(600)
  expect(asked).toEqual(['?seriesId=7'])
  expect(moves).toEqual([])
})
