import { act, renderHook } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { clearStore } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { useOnboardingNavigation } from './useOnboardingNavigation'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const series = { id: 9, slug: 'moonbound_qnv', title: 'Moonbound', coverUrl: '/cover.webp' }
const navigations: unknown[] = []

beforeEach(() => {
  navigations.length = 0
  jest.spyOn(router, 'replace').mockImplementation((href) => void navigations.push(['replace', href]))
  jest.spyOn(router, 'push').mockImplementation((href) => {
    navigations.push(['push', typeof href === 'string' ? href : href.params])
  })
  store.dispatch(clearStore())
  localStorage.save('adjustAttributionSeriesSlug', series.slug)
})

test.each([
  {
    case: 'opens it on top of the tabs',
    response: async () => Response.json(series),
    expected: [
      ['replace', '/(tabs)'],
      ['push', { seriesId: '9', slug: series.slug, source: 'adjust-callback' }],
    ],
    isFinished: true,
  },
  {
    case: 'opens the tabs if the series is unknown',
    response: async () => Response.json('Not found', { status: 404 }),
    expected: [['replace', '/(tabs)']],
    isFinished: true,
  },
  {
    case: 'continues onboarding without a connection, and keeps the series for later',
    response: () => Promise.reject(new TypeError('Failed to fetch')),
    expected: [['replace', '/onboarding/genre-selection']],
    isFinished: false,
  },
])('for an advertised series: $case', async ({ response, expected, isFinished }) => {
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    return String(url).includes('/metadata') ? response() : Response.json('Success', { status: 201 })
  })
  const { result } = renderHook(() => useOnboardingNavigation(), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  })
  await act(() => result.current.handleContinue())
  expect(navigations).toEqual(expected)
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(isFinished)
  expect(localStorage.get('adjustAttributionSeriesSlug')).toBe(isFinished ? undefined : series.slug)
  expect(result.current.isLoading).toBe(false)
})
