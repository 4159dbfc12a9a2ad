import { act, fireEvent, render, renderHook, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { Dimensions } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { requestStoreReview } from '@/platform/device/storeReview'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { RateUs } from './RateUs'
import {
  reportSeriesCompletionForRateUsModal,
  setShouldRateUsModalAppearBeforeThisEpisode,
  shouldRateUsModalAppearBeforeThisEpisode,
} from './ratingPromptTrigger'
import { useRatingPromptInPlayer } from './useRatingPromptInPlayer'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/platform/device/storeReview', () => ({ requestStoreReview: jest.fn() }))
jest.mock('expo-router', () => ({
  router: { canGoBack: () => true, back: jest.fn(), push: jest.fn() },
  useLocalSearchParams: () => mockParams,
  useNavigation: () => mockNavigation,
  useFocusEffect: (effect: () => () => void) => jest.requireActual('react').useEffect(effect, [effect]),
}))
let mockParams: Record<string, string>
let mockEmitRemoval: (event: { data: { action: { type: string } } }) => void
const mockNavigation = {
  addListener(_: string, listener: typeof mockEmitRemoval) {
    mockEmitRemoval = listener
    return () => {}
  },
}

const MONTH = 2_592_000_000
const navigation: unknown[] = []
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

beforeEach(() => {
  jest.useFakeTimers()
  jest.mocked(trackInfo).mockClear()
  store.dispatch(clearStore())
  mockParams = { source: 'playlist' }
  navigation.length = 0
  jest.spyOn(router, 'push').mockImplementation((href) => void navigation.push(href))
})

/** Renders the prompt. Back navigation unmounts it, as on a real screen. */
function open() {
  const { unmount } = render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <RateUs />
      </SafeAreaInsetsContext>
    </Provider>,
  )
  jest.spyOn(router, 'back').mockImplementation(() => {
    navigation.push('back')
    unmount()
  })
  return { pressBackButton: unmount }
}
async function press(name: string) {
  fireEvent.click(screen.getByRole('button', { name }))
  await pass(1000)
}
const events = () => jest.mocked(trackInfo).mock.calls.map(([name]) => name)

describe('after a series', () => {
  it.each([
    ['due at first', true, undefined, true],
    ['not due without the test', false, undefined, false],
    ['not due just before a month has passed', true, MONTH - 1, false],
    ['due again after a month', true, MONTH, true],
    ['not due when the clock was set back', true, -1, false],
  ])('is %s', (_, isTested, sinceLast, isDue) => {
    if (sinceLast !== undefined) {
      const now = Date.now()
      open().pressBackButton()
      jest.setSystemTime(now + sinceLast)
    }
    reportSeriesCompletionForRateUsModal(isTested)
    expect(shouldRateUsModalAppearBeforeThisEpisode()).toBe(isDue)
  })

  it('never asks again after a "Yes"', async () => {
    open()
    await press('Yes')
    jest.setSystemTime(Date.now() + 20 * MONTH)
    reportSeriesCompletionForRateUsModal(true)
    expect(shouldRateUsModalAppearBeforeThisEpisode()).toBe(false)
  })
})

describe('the prompt', () => {
  it.each([
    ['the app store shows its dialog', () => Promise.resolve(true), ['rate_us-native_rate_modal-shown']],
    ['there is no app store', () => Promise.resolve(false), ['rate_us-native_rate_modal-not_available']],
    ['the app store fails', () => Promise.reject(new Error('no activity')), []],
  ])('closes after a "Yes" if %s', async (_, review, expected) => {
    jest.mocked(requestStoreReview).mockImplementation(review)
    open()
    await press('Yes')
    expect(navigation).toEqual(['back'])
    expect(events()).toEqual(['rate_us-shown', 'rate_us-pressed_yes', ...expected])
  })

  it('sends the feedback after a "No"', async () => {
    open()
    await press('No')
    await press('Submit')
    fireEvent.change(screen.getByRole('textbox'), { target: { value: ' ' } })
    await press('Submit')
    expect(trackInfo).toHaveBeenLastCalledWith('rate_us-feedback', {
      feedback: ' ',
      shownCount: 1,
      source: 'playlist',
    })
    expect(navigation).toEqual(['back'])
  })

  const recommendation = {
    pathname: '/recommendation',
    params: { doubleBackOnClose: 'yes', seriesId: '8', countdown: '5000' },
  }
  it.each([
    ['is dismissed', async () => press('Dismiss'), ['back', recommendation]],
    ['is closed with the back button of the phone', undefined, [recommendation]],
  ])('opens the next series when it %s', async (_, dismiss, expected) => {
    mockParams = { nextRecommendationSeriesId: '8', nextRecommendationCountdown: '5000' }
    const { pressBackButton } = open()
    await (dismiss ?? pressBackButton)()
    await pass(300)
    expect(navigation).toEqual(expected)
    expect(events()).toEqual(['rate_us-shown', 'rate_us-dismissed'])
  })

  it('opens no recommendation if a deep link has replaced it', async () => {
    mockParams = { nextRecommendationSeriesId: '8', nextRecommendationCountdown: '5000' }
    const { pressBackButton } = open()
    // The app store's rating dialog is still open when a deep link replaces the app's own prompt.
    let endReview = () => {}
    jest.mocked(requestStoreReview).mockReturnValue(
      new Promise((resolve) => {
        endReview = () => resolve(true)
      }),
    )
    await press('Yes')
    mockEmitRemoval({ data: { action: { type: 'REPLACE' } } })
    pressBackButton()
    endReview()
    await pass(300)
    expect(navigation).toEqual([])
  })
})

describe('in the player', () => {
  const pause = jest.fn()
  const start = () => {
    const view = renderHook(() => useRatingPromptInPlayer(pause))
    navigation.push(view.result.current())
    return view
  }
  const prompt = { pathname: '/rate-us', params: { source: 'playlist' } }
  beforeEach(() => {
    pause.mockClear()
    setShouldRateUsModalAppearBeforeThisEpisode(true)
  })

  it('opens two seconds after the start of an episode', async () => {
    start()
    await pass(1999)
    expect(navigation).toEqual([true])
    await pass(1)
    expect(navigation).toEqual([true, prompt])
    expect(pause).toHaveBeenCalledTimes(1)
    expect(shouldRateUsModalAppearBeforeThisEpisode()).toBe(false)
  })

  it('does not open if the viewer has left the player', async () => {
    start().unmount()
    await pass(5000)
    expect(navigation).toEqual([true])
    expect(shouldRateUsModalAppearBeforeThisEpisode()).toBe(true)
  })

  it('is skipped in landscape', async () => {
    jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 844, height: 390, scale: 1, fontScale: 1 })
    start()
    await pass(5000)
    expect(navigation).toEqual([false])
    expect(shouldRateUsModalAppearBeforeThisEpisode()).toBe(false)
  })
})
