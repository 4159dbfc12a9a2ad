import { act, renderHook } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { clearStore } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { useOnboardingNavigation } from './useOnboardingNavigation'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const series = { id: 9, slug: 'moonbound_qnv', title: 'Moonbound', coverUrl: '/cover.webp' }
const moves: unknown[] = []

beforeEach(() => {
  moves.length = 0
  jest.spyOn(router, 'replace').mockImplementation((href) => void moves.push(['replace', href]))
  jest.spyOn(router, 'push').mockImplementation((href) => {
    moves.push(['push', typeof href === 'string' ? href : href.params])
  })
  store.dispatch(clearStore())
  localStorage.save('adjustAttributionSeriesSlug', series.slug)
})

test.each([
  {
    case: 'a known series opens above the tabs',
    answer: async () => Response.json(series),
    moves: [
      ['replace', '/(tabs)'],
      ['push', { seriesId: '9', slug: series.slug, source: 'adjust-callback' }],
    ],
    isOver: true,
  },
  {
    case: 'an unknown one leaves the tabs',
    answer: async () => Response.json('Not found', { status: 404 }),
    moves: [['replace', '/(tabs)']],
    isOver: true,
  },
  {
    case: 'without an answer the first run goes on, and the series may be had later',
    answer: () => Promise.reject(new TypeError('Failed to fetch')),
    moves: [['replace', '/onboarding/genre-selection']],
    isOver: false,
  },
])('advertised: $case', async ({ answer, moves: expected, isOver }) => {
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    return String(url).includes('/metadata') ? answer() : Response.json('Success', { status: 201 })
  })
  const { result } = renderHook(() => useOnboardingNavigation(), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  })
  await act(() => result.current.handleContinue())
  expect(moves).toEqual(expected)
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(isOver)
  expect(localStorage.get('adjustAttributionSeriesSlug')).toBe(isOver ? undefined : series.slug)
  expect(result.current.isLoading).toBe(false)
})
