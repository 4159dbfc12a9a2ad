import { QueryClientProvider } from '@tanstack/react-query'
import { act, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { queryClient } from '@/client/queryClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { shelvesQuery } from '@/modules/discovery'
import { setGenreSelection } from '@/state/slices/onboardingSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { OnboardingLoadingSeriesScreen } from './OnboardingLoadingSeriesScreen'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/flags/useSafeABTest')
jest.mock('@/modules/playlist', () => ({ EpisodePreloader: () => null }))
let mockIsFocused: boolean
jest.mock('expo-router', () => ({
  ...jest.requireActual('expo-router'),
  useIsFocused: () => mockIsFocused,
}))

const shelves = {
  shelves: [
    { data: [{ id: 1, slug: 'other_qnv' }] },
    {
      data: [
        {
          id: 2,
          slug: 'boyfriend_by_contract_qnv',
          title: 'Boyfriend',
          summary: 'Text',
          episodesCount: 30,
          coverUrl: '/2',
        },
      ],
    },
    { data: [{ id: 3, slug: 'mrs_hale_for_thirty_days_qnv' }] },
  ],
}
const navigations: unknown[] = []
let payload: unknown
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time))

beforeEach(() => {
  jest.useFakeTimers()
  navigations.length = 0
  payload = null
  mockIsFocused = true
  queryClient.clear()
  jest.mocked(trackInfo).mockReset()
  jest
    .mocked(useSafeABTest)
    .mockReset()
    .mockImplementation(() => ({ payload }) as never)
  jest.spyOn(router, 'replace').mockImplementation((href) => void navigations.push(href))
  store.dispatch(clearStore())
  store.dispatch(setGenreSelection('fakeDating'))
})

const show = (status = 200, delay = 0) => {
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url) => {
    if (!String(url).includes('/shelves')) return Response.json('Success', { status: 201 })
    await new Promise((resolve) => setTimeout(resolve, delay))
    return Response.json(shelves, { status })
  })
  const screenInApp = () => (
    <QueryClientProvider client={queryClient}>
      <Provider store={store}>
        <OnboardingLoadingSeriesScreen />
      </Provider>
    </QueryClientProvider>
  )
  const { rerender } = render(screenInApp())
  return () => rerender(screenInApp())
}

test('opens the first matching series 6 seconds after the shelves have loaded', async () => {
  show(200, 2000)
  await pass(7900)
  expect(screen.getAllByText(/.+ing/).length).toBeGreaterThan(0)
  expect(navigations).toEqual([])
  await pass(200)
  expect(navigations).toEqual([
    {
      pathname: '/playlist',
      params: { seriesId: '2', slug: 'boyfriend_by_contract_qnv', source: 'onboarding-loading_screen' },
    },
  ])
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(true)
})

test('opens a series although the shelves could not be prefetched', async () => {
  const { userId } = store.getState().user
  const query = shelvesQuery({ userId, language: 'en', genreSelected: undefined, discoveryShownCount: 0 })
  await queryClient.prefetchQuery({ ...query, queryFn: () => Promise.reject({ status: 502 }) })
  show(200, 1000)
  await pass(7100)
  expect(navigations).toEqual([expect.objectContaining({ pathname: '/playlist' })])
})

test('waits while a screen that a link has opened is on top', async () => {
  const rerender = show()
  await pass(3000)
  mockIsFocused = false
  rerender()
  await pass(60_000)
  expect(navigations).toEqual([])
  mockIsFocused = true
  rerender()
  await pass(6100)
  expect(navigations).toHaveLength(1)
})

test('opens the series summary on the home screen if the experiment asks for it', async () => {
  payload = { shouldShowSummary: true, genres: [] }
  show()
  await pass(6100)
  expect(navigations).toEqual([{ pathname: '/(tabs)', params: { redirectAfterRenderToSeriesId: 2 } }])
  expect(Object.keys(store.getState().summary)).toEqual(['2'])
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(true)
})

test.each([
  { case: 'the experiment has no series for the genre', genres: [{ id: 'fakeDating', seriesSlug: [] }] },
  { case: 'the request for the shelves fails', status: 500 },
  { case: 'the shelves do not load in time', delay: 600_000, after: 20_100 },
])('opens the tabs if $case', async ({ genres, status, delay, after = 6100 }) => {
  payload = { genres }
  show(status, delay)
  await pass(after)
  expect(navigations).toEqual(['/(tabs)'])
  expect(trackInfo).toHaveBeenCalledWith('onboading_loading_screen-loaded_slug-404', {
    slug: null,
    genreSelected: 'fakeDating',
    language: 'en',
  })
  expect(store.getState().onboarding.didCompleteOnboarding).toBe(true)
})
