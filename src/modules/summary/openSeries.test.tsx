import { act, fireEvent, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { SeriesCover } from '@/modules/series'
import { updateAllSeries } from '@/state/slices/seriesDetailsSlice'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { SummaryScreen } from './SummaryScreen'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/components/useOnBack', () => ({
  useOnBack(onBack: () => void) {
    mockPressBackButton = onBack
  },
}))
let mockPressBackButton: () => void

const series = {
  id: 7,
  slug: 'moonbound_qnv',
  title: 'Moonbound',
  summary: 'A wolf in every family. \n ',
  coverUrl: '/cover.webp',
  episodesCount: 8,
}

const moves: string[] = []
let respond: () => Promise<Response>

beforeEach(() => {
  moves.length = 0
  jest.mocked(trackInfo).mockClear()
  jest.useFakeTimers()
  jest.spyOn(router, 'canGoBack').mockReturnValue(true)
  jest.spyOn(router, 'back').mockImplementation(() => void moves.push('back'))
  jest.spyOn(router, 'push').mockImplementation((href) => {
    moves.push(typeof href === 'string' ? href : href.pathname)
  })
  store.dispatch({ type: 'seriesProgress/clear' })
  store.dispatch(updateAllSeries([]))
  window.fetch = jest.fn(() => respond()) as unknown as typeof fetch
})

const eventNames = () => jest.mocked(trackInfo).mock.calls.map(([name]) => name)
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time))
const press = async (name: string) => {
  fireEvent.click(screen.getByRole('button', { name }))
  await pass(0)
}

describe('SeriesCover', () => {
  const show = (onClick?: () => unknown) =>
    render(
      <Provider store={store}>
        <SeriesCover {...series} coverSize={{ width: 140, height: 200 }} source="home" onClick={onClick} />
      </Provider>,
    )

  it('opens the summary of a new series, and the player for a started one', async () => {
    show()
    await press('Moonbound')
    store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true }))
    await press('Moonbound')
    expect(moves).toEqual(['/summary', '/playlist'])
  })

  it('does not open the series if `onClick` rejects', async () => {
    show(() => Promise.reject(new Error('keyboard stuck')))
    await press('Moonbound')
    expect(moves).toEqual([])
  })
})

describe('SummaryScreen', () => {
  const show = (props = {}) =>
    render(
      <Provider store={store}>
        <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
          <SummaryScreen seriesId={7} {...props} />
        </SafeAreaInsetsContext>
      </Provider>,
    )

  it('shows stored details immediately, and closes before the player opens', async () => {
    store.dispatch(updateAllSeries([series]))
    show({ doubleBackOnClose: true })
    expect(screen.getByText('A wolf in every family.')).toBeTruthy()
    await press('Play')
    await pass(1000)
    expect(moves).toEqual(['back', 'back', '/playlist'])
    expect(eventNames()).toEqual(['summary_screen-shown', 'summary_screen-closed'])
    expect(window.fetch).not.toHaveBeenCalled()
  })

  it('tracks once that it was closed with the back button', async () => {
    store.dispatch(updateAllSeries([series]))
    show()
    mockPressBackButton()
    mockPressBackButton()
    expect(eventNames()).toEqual(['summary_screen-shown', 'summary_screen-closed'])
  })

  it('restarts the countdown when the details have loaded, then opens the player', async () => {
    respond = async () => {
      await new Promise((resolve) => setTimeout(resolve, 2000))
      return Response.json(series)
    }
    show({ countdown: 5000 })
    expect(screen.queryByText('No summary data available')).toBeNull()
    await pass(2000)
    expect(screen.getByText('Moonbound')).toBeTruthy()
    await pass(4699)
    expect(moves).toEqual([])
    await pass(1)
    expect(moves).toEqual(['back', '/playlist'])
  })

  it.each([
    ['an unknown id', () => Promise.resolve(Response.json({}, { status: 404 }))],
    ['a network error', () => Promise.reject(new TypeError('Failed to fetch'))],
  ])('shows that there are no details after %s', async (_, failure) => {
    respond = failure
    show()
    await pass(100)
    expect(screen.getByText('No summary data available')).toBeTruthy()
  })

  it('opens the home screen if there is no previous screen', async () => {
    jest.mocked(router.canGoBack).mockReturnValue(false)
    const replace = jest.spyOn(router, 'replace').mockImplementation()
    show({ doubleBackOnClose: true })
    await press('Dismiss')
    await pass(1000)
    expect(replace).toHaveBeenCalledWith('/(tabs)')
    expect(moves).toEqual([])
  })
})
