import { renderHook } from '@testing-library/react'
import { router } from 'expo-router'
import { Dimensions } from 'react-native'
import { getRecommendationsForSeries } from '@/modules/discovery'
import { alert } from '@/platform/ui/dialogs'
import { useNextSeries } from './useNextSeries'

jest.mock('expo-router', () => ({
  router: { push: jest.fn() },
  useNavigation: () => ({ isFocused: () => mockIsInPlayer }),
}))
jest.mock('@/flags/useCurrentLanguage', () => ({ useCurrentLanguage: () => 'en' }))
jest.mock('@/modules/discovery', () => ({ getRecommendationsForSeries: jest.fn() }))
jest.mock('@/modules/rateUs', () => ({
  reportSeriesCompletionForRateUsModal: jest.fn(),
  shouldRateUsModalAppearBeforeThisEpisode: () => mockIsRatingDue,
  useTestRatingPrompt: () => ({ showAfterSeriesCompletion: true }),
}))
jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))

let mockIsInPlayer: boolean
let mockIsRatingDue: boolean
const recommended = () => Promise.resolve([{ seriesId: 8 }, { seriesId: 9 }])
const recommendation = {
  pathname: '/recommendation',
  params: { doubleBackOnClose: 'yes', seriesId: '8', countdown: '5000' },
}
const ratingPrompt = {
  pathname: '/rate-us',
  params: {
    source: 'series-completion',
    nextRecommendationSeriesId: '8',
    nextRecommendationCountdown: '5000',
  },
}

it.each<[string, () => Promise<{ seriesId: number }[]>, object, unknown[]]>([
  ['opens the best recommendation', recommended, {}, [recommendation]],
  ['opens the rating prompt first if it is due', recommended, { isRatingDue: true }, [ratingPrompt]],
  ['skips the rating prompt in landscape', recommended, { isRatingDue: true, width: 844 }, [recommendation]],
  ['does nothing if the viewer has left the player', recommended, { isInPlayer: false }, []],
  ['does nothing if the request fails', () => Promise.reject(new Error('500')), {}, []],
  ['goes back if there is nothing to recommend', () => Promise.resolve([]), {}, ['back']],
])('%s', async (_, getRecommendations, state, expected) => {
  const { isRatingDue = false, isInPlayer = true, width = 390 } = state as Record<string, never>
  mockIsRatingDue = isRatingDue
  mockIsInPlayer = isInPlayer
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 600, scale: 1, fontScale: 1 })
  const moves: unknown[] = []
  jest.mocked(router.push).mockImplementation((href) => void moves.push(href))
  jest.mocked(alert).mockImplementation((_title, _message, buttons) => buttons?.[0]?.onPress?.())
  jest
    .mocked(getRecommendationsForSeries)
    .mockImplementation(getRecommendations as typeof getRecommendationsForSeries)

  const { result } = renderHook(() => useNextSeries(7, () => moves.push('back')))
  await result.current()
  expect(moves).toEqual(expected)
})
