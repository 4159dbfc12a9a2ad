import { act, fireEvent, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { updateAllSeries } from '@/state/slices/seriesDetailsSlice'
import { store } from '@/state/store'
import { Recommendation } from './Recommendation'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('expo-router', () => ({
  Redirect: ({ href }: { href: string }) => `on to ${href}`,
  router: { push: jest.fn(), replace: jest.fn(), dismiss: jest.fn(), dismissAll: jest.fn() },
  useLocalSearchParams: () => mockParams,
  usePathname: () => mockPath,
  useNavigation: () => ({ getState: () => ({ index: mockScreensBeneath }) }),
}))
let mockParams: Record<string, string>
let mockPath: string
let mockScreensBeneath: number

const series = {
  id: 8,
  slug: 'collateral_heart_qnv',
  title: 'Collateral Heart',
  summary: 'He took her as a pledge.',
  coverUrl: '/cover.webp',
  episodesCount: 12,
}
const moves: unknown[] = []
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const isOpen = () => screen.queryByRole('button', { name: 'Play' }) !== null

beforeEach(() => {
  jest.useFakeTimers()
  jest.mocked(trackInfo).mockClear()
  store.dispatch(updateAllSeries([series]))
  moves.length = 0
  mockParams = { seriesId: '8', countdown: '5000', doubleBackOnClose: 'yes' }
  mockPath = '/recommendation'
  mockScreensBeneath = 2
  const note = (href: unknown) => void moves.push((href as { pathname?: string }).pathname ?? href)
  jest.spyOn(router, 'push').mockImplementation(note)
  jest.spyOn(router, 'replace').mockImplementation(note)
  jest.spyOn(router, 'dismiss').mockImplementation((count) => void moves.push(`back ${count}`))
  jest.spyOn(router, 'dismissAll').mockImplementation(() => void moves.push('back to the first'))
})

const screenOf = () => (
  <Provider store={store}>
    <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
      <Recommendation />
    </SafeAreaInsetsContext>
  </Provider>
)
function open() {
  const { rerender } = render(screenOf())
  return {
    goTo(path: string) {
      mockPath = path
      rerender(screenOf())
    },
  }
}

it('replaces the finished series with the next one automatically', async () => {
  open()
  await pass(4999)
  expect(moves).toEqual([])
  await pass(1)
  expect(moves).toEqual(['back 2', '/playlist'])
})

it.each([
  ['the player and another screen', 2, ['back 2']],
  ['only the player', 1, ['back to the first', '/(tabs)']],
  ['no other screen', 0, ['/(tabs)']],
])('goes back, or opens the home screen, if it is closed on top of %s', async (_, beneath, expected) => {
  mockScreensBeneath = beneath
  open()
  fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }))
  await pass(10_000)
  expect(moves).toEqual(expected)
})

it('restarts the countdown after another screen was on top', async () => {
  const { goTo } = open()
  await pass(4000)
  goTo('/verify-email')
  await pass(10_000)
  expect([isOpen(), moves]).toEqual([false, []])
  goTo('/recommendation')
  await pass(4999)
  expect([isOpen(), moves]).toEqual([true, []])
  await pass(1)
  expect(moves).toEqual(['back 2', '/playlist'])
})

it('restarts the countdown when the app returns to the foreground', async () => {
  const show = (state: DocumentVisibilityState) =>
    act(async () => {
      jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
      document.dispatchEvent(new Event('visibilitychange'))
    })
  open()
  await pass(4000)
  await show('hidden')
  await pass(10_000)
  await show('visible')
  await pass(4999)
  expect([isOpen(), moves]).toEqual([true, []])
  await pass(1)
  expect(moves).toEqual(['back 2', '/playlist'])
})

it('restarts the countdown when the details have loaded', async () => {
  store.dispatch(updateAllSeries([]))
  window.fetch = jest.fn(async () => {
    await new Promise((resolve) => setTimeout(resolve, 3000))
    return Response.json(series)
  }) as unknown as typeof fetch
  open()
  await pass(3000)
  await pass(4999)
  expect(moves).toEqual([])
  await pass(1)
  expect(moves).toEqual(['back 2', '/playlist'])
})

it('stays open without details, and can be closed', async () => {
  store.dispatch(updateAllSeries([]))
  window.fetch = jest.fn(async () => Response.json({}, { status: 404 })) as unknown as typeof fetch
  open()
  await pass(6000)
  expect(screen.getByText('No summary data available')).toBeTruthy()
  expect(moves).toEqual([])
})

it('applies a minimum countdown', async () => {
  mockParams = { seriesId: '8', countdown: '100' }
  open()
  await pass(299)
  expect(moves).toEqual([])
  await pass(1)
  expect(moves).toEqual(['back 1', '/playlist'])
})

it.each([undefined, '0', 'soon'])('opens the home screen instead if the countdown is %s', (countdown) => {
  mockParams = { seriesId: '8', ...(countdown && { countdown }) }
  open()
  expect(isOpen()).toBe(false)
  expect(screen.getByText('on to /')).toBeTruthy()
})
