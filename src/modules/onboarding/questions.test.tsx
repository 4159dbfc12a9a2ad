import { act, fireEvent, render, screen } from '@testing-library/react'
import { router, useLocalSearchParams } from 'expo-router'
import type { ReactElement } from 'react'
import { Appearance } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { askBeforeNextScreen } from '@/modules/notifications'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { OnboardingGenreSelection } from './genres/OnboardingGenreSelection'
import { OnboardingNotificationsScreen } from './notifications/OnboardingNotificationsScreen'
import { OnboardingAcquisitionSurveyScreen } from './survey/OnboardingAcquisitionSurveyScreen'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/flags/useSafeABTest')
jest.mock('@/modules/notifications', () => ({ askBeforeNextScreen: jest.fn() }))
jest.mock('./notifications/PromptArrow', () => ({ PromptArrow: () => null }))
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useLocalSearchParams: jest.fn() }))

const navigations: unknown[] = []
let tests: Partial<Record<string, { variantName?: string; payload: unknown }>>
let resolvePermission: () => void

beforeEach(() => {
  navigations.length = 0
  tests = {}
  jest.mocked(trackInfo).mockReset()
  jest.mocked(useLocalSearchParams).mockReset().mockReturnValue({})
  jest
    .mocked(useSafeABTest)
    .mockReset()
    .mockImplementation((name) => (tests[name] ?? { variantName: 'disabled', payload: null }) as never)
  jest
    .mocked(askBeforeNextScreen)
    .mockReset()
    .mockReturnValue(new Promise((resolve) => (resolvePermission = () => resolve())))
  jest.spyOn(router, 'replace').mockImplementation((href) => {
    navigations.push(typeof href === 'string' ? href : href.pathname)
  })
  // The app listens for changes of the color scheme, which jsdom doesn't support.
  jest.spyOn(Appearance, 'addChangeListener').mockReturnValue({ remove() {} })
  store.dispatch(clearStore())
})

const screenWith = (element: ReactElement) => (
  <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
    <Provider store={store}>{element}</Provider>
  </SafeAreaInsetsContext>
)
const show = (element: ReactElement) => render(screenWith(element))
const press = (name: string) => act(async () => void fireEvent.click(screen.getByText(name)))
const events = () => jest.mocked(trackInfo).mock.calls.map(([name]) => name)

describe('the genre selection', () => {
  test('waits for the notification permission, and ignores a second tap', async () => {
    show(<OnboardingGenreSelection />)
    await press('Forbidden Love')
    await press('Dark Romance')
    expect(navigations).toEqual([])
    await act(async () => resolvePermission())
    expect(navigations).toEqual(['/onboarding/loading-series'])
    expect(store.getState().onboarding.genreSelected).toBe('forbiddenLove')
    expect(askBeforeNextScreen).toHaveBeenCalledTimes(1)
  })

  test('keeps its genres if the experiment loads later', () => {
    const { rerender } = show(<OnboardingGenreSelection />)
    tests.testOnboardingV2 = { payload: { genres: [{ id: 'youngAdult', seriesSlug: [] }] } }
    rerender(screenWith(<OnboardingGenreSelection />))
    expect(screen.getByText('Dark Romance')).toBeTruthy()
    expect(screen.queryByText('Young Adult')).toBeNull()
  })

  test('does not ask for the permission if there is a notifications screen', async () => {
    tests.testOnboardingNotificationsPrompt = { payload: { showNotificationsScreen: true } }
    show(<OnboardingGenreSelection />)
    await press('Forbidden Love')
    expect(navigations).toEqual(['/onboarding/loading-series'])
    expect(askBeforeNextScreen).not.toHaveBeenCalled()
  })
})

describe('the notifications screen', () => {
  test.each(['Allow', 'Get notified'])(
    'asks for the permission after a tap on "%s", and continues afterwards',
    async (button) => {
      show(<OnboardingNotificationsScreen />)
      await press(button)
      expect(screen.queryByText('Allow')).toBeNull()
      await press('Get notified')
      expect(navigations).toEqual([])
      await act(async () => resolvePermission())
      expect(navigations).toEqual(['/onboarding/genre-selection'])
      expect(askBeforeNextScreen).toHaveBeenCalledTimes(1)
    },
  )

  test('continues without asking after a tap on "Don\'t Allow"', async () => {
    show(<OnboardingNotificationsScreen />)
    await press("Don't Allow")
    expect(navigations).toEqual(['/onboarding/genre-selection'])
    expect(askBeforeNextScreen).not.toHaveBeenCalled()
  })
})

describe('the survey', () => {
  const options = [{ key: 'tv', label: { en: 'Television' } }]
  const showSurvey = (surveyOptions: typeof options) => {
    tests.testUserAcquisitionSurvey = {
      variantName: 'survey',
      payload: { options: surveyOptions, includeOther: true },
    }
    show(<OnboardingAcquisitionSurveyScreen />)
  }
  const hasSeen = () => store.getState().persistedLocalData.hasSeenAcquisitionSurvey ?? false
  const respondWith = (respond: () => Promise<Response>) =>
    jest.spyOn(globalThis, 'fetch').mockImplementation(respond)
  const found = async () => Response.json({ id: 7, slug: 'moonbound_qnv', title: 'Moonbound' })
  const noResponse = () => Promise.reject(new TypeError('Failed to fetch'))

  test('is marked as seen when it is shown, and tracks the chosen option', async () => {
    showSurvey(options)
    expect(hasSeen()).toBe(true)
    await press('Continue')
    expect(navigations).toEqual([])
    await press('Television')
    await press('Other')
    await press('Continue')
    expect(navigations).toEqual(['/onboarding/genre-selection'])
    expect(events()).toEqual(['user-acquisition_survey-view-shown', 'user-acquisition_survey-submitted'])
    expect(trackInfo).toHaveBeenLastCalledWith('user-acquisition_survey-submitted', {
      selectedOption: 'Other',
      key: 'other',
      context: 'onboarding',
    })
  })

  test('opens the genres if it has no options, and can still be shown later', async () => {
    showSurvey([])
    expect(navigations).toEqual(['/onboarding/genre-selection'])
    expect(events()).toEqual([])
    expect(hasSeen()).toBe(false)
  })

  test.each([
    { case: 'opens the player', response: found, surveyOptions: options, screen: '/playlist' },
    {
      case: 'opens the tabs for an unknown series',
      response: async () => Response.json('', { status: 404 }),
      surveyOptions: options,
      screen: '/(tabs)',
    },
    {
      case: 'opens the player if it has no options, and is marked as seen',
      response: found,
      surveyOptions: [],
      screen: '/playlist',
    },
    {
      case: 'opens the tabs if it has no options and there is no connection',
      response: noResponse,
      surveyOptions: [],
      screen: '/(tabs)',
    },
  ])('before a series, $case', async ({ response, surveyOptions, screen: expected }) => {
    jest.mocked(useLocalSearchParams).mockReturnValue({ seriesId: '7' })
    respondWith(response)
    showSurvey(surveyOptions)
    if (surveyOptions.length > 0) await press('Skip')
    await act(async () => {})
    expect(hasSeen()).toBe(true)
    expect(navigations).toEqual([expected])
  })

  test('stays open until the service responds', async () => {
    jest.mocked(useLocalSearchParams).mockReturnValue({ seriesId: '7' })
    respondWith(noResponse)
    showSurvey(options)
    await press('Skip')
    expect(navigations).toEqual([])
    respondWith(found)
    await press('Skip')
    await act(async () => {})
    expect(navigations).toEqual(['/playlist'])
  })
})
