import { act, fireEvent, render, screen } from '@testing-library/react'
import { router, useLocalSearchParams } from 'expo-router'
import type { ReactElement } from 'react'
import { Appearance } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { requestOrRefreshNotificationsPermission } from '@/modules/notifications'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { OnboardingGenreSelection } from './genres/OnboardingGenreSelection'
import { OnboardingNotificationsScreen } from './notifications/OnboardingNotificationsScreen'
import { OnboardingAcquisitionSurveyScreen } from './survey/OnboardingAcquisitionSurveyScreen'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/flags/useSafeABTest')
jest.mock('@/modules/notifications', () => ({ requestOrRefreshNotificationsPermission: jest.fn() }))
jest.mock('./notifications/PromptArrow', () => ({ PromptArrow: () => null }))
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useLocalSearchParams: jest.fn() }))

const moves: unknown[] = []
let tests: Partial<Record<string, { variantName?: string; payload: unknown }>>
let answerPermission: () => void

beforeEach(() => {
  moves.length = 0
  tests = {}
  jest.mocked(trackInfo).mockReset()
  jest.mocked(useLocalSearchParams).mockReset().mockReturnValue({})
  jest
    .mocked(useSafeABTest)
    .mockReset()
    .mockImplementation((name) => (tests[name] ?? { variantName: 'disabled', payload: null }) as never)
  jest
    .mocked(requestOrRefreshNotificationsPermission)
    .mockReset()
    .mockReturnValue(new Promise((resolve) => (answerPermission = () => resolve({} as never))))
  jest.spyOn(router, 'replace').mockImplementation((href) => {
    moves.push(typeof href === 'string' ? href : href.pathname)
  })
  // jsdom tells no appearance.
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

describe('the genres', () => {
  test('wait for the permission, and a second tap changes nothing', async () => {
    show(<OnboardingGenreSelection />)
    await press('Forbidden Love')
    await press('Dark Romance')
    expect(moves).toEqual([])
    await act(async () => answerPermission())
    expect(moves).toEqual(['/onboarding/loading-series'])
    expect(store.getState().onboarding.genreSelected).toBe('forbiddenLove')
    expect(requestOrRefreshNotificationsPermission).toHaveBeenCalledTimes(1)
  })

  test('stay as they were when the experiment comes late', () => {
    const { rerender } = show(<OnboardingGenreSelection />)
    tests.testOnboardingV2 = { payload: { genres: [{ id: 'youngAdult', seriesSlug: [] }] } }
    rerender(screenWith(<OnboardingGenreSelection />))
    expect(screen.getByText('Dark Romance')).toBeTruthy()
    expect(screen.queryByText('Young Adult')).toBeNull()
  })

  test('ask for no permission after the notifications screen', async () => {
    tests.testOnboardingNotificationsPrompt = { payload: { showNotificationsScreen: true } }
    show(<OnboardingGenreSelection />)
    await press('Forbidden Love')
    expect(moves).toEqual(['/onboarding/loading-series'])
    expect(requestOrRefreshNotificationsPermission).not.toHaveBeenCalled()
  })
})

describe('the notifications screen', () => {
  test.each(['Allow', 'Get notified'])('"%s" asks the system and waits for its answer', async (button) => {
    show(<OnboardingNotificationsScreen />)
    await press(button)
    expect(screen.queryByText('Allow')).toBeNull()
    await press('Get notified')
    expect(moves).toEqual([])
    await act(async () => answerPermission())
    expect(moves).toEqual(['/onboarding/genre-selection'])
    expect(requestOrRefreshNotificationsPermission).toHaveBeenCalledTimes(1)
  })

  test('"Don\'t Allow" goes on at once', async () => {
    show(<OnboardingNotificationsScreen />)
    await press("Don't Allow")
    expect(moves).toEqual(['/onboarding/genre-selection'])
    expect(requestOrRefreshNotificationsPermission).not.toHaveBeenCalled()
  })
})

describe('the survey', () => {
  const options = [{ key: 'tv', label: { en: 'Television' } }]
  const ask = (given: typeof options) => {
    tests.testUserAcquisitionSurvey = {
      variantName: 'survey',
      payload: { options: given, includeOther: true },
    }
    show(<OnboardingAcquisitionSurveyScreen />)
  }
  const hasSeen = () => store.getState().persistedLocalData.hasSeenAcquisitionSurvey ?? false
  const answers = (answer: () => Promise<Response>) =>
    jest.spyOn(globalThis, 'fetch').mockImplementation(answer)
  const found = async () => Response.json({ id: 7, slug: 'moonbound_qnv', title: 'Moonbound' })
  const noAnswer = () => Promise.reject(new TypeError('Failed to fetch'))

  test('counts as seen once it shows, and tells what was chosen', async () => {
    ask(options)
    expect(hasSeen()).toBe(true)
    await press('Continue')
    expect(moves).toEqual([])
    await press('Television')
    await press('Other')
    await press('Continue')
    expect(moves).toEqual(['/onboarding/genre-selection'])
    expect(events()).toEqual(['user-acquisition_survey-view-shown', 'user-acquisition_survey-submitted'])
    expect(trackInfo).toHaveBeenLastCalledWith('user-acquisition_survey-submitted', {
      selectedOption: 'Other',
      key: 'other',
      context: 'onboarding',
    })
  })

  test('without options the genres follow, and it may still be asked later', async () => {
    ask([])
    expect(moves).toEqual(['/onboarding/genre-selection'])
    expect(events()).toEqual([])
    expect(hasSeen()).toBe(false)
  })

  test.each([
    { case: 'leads to the player', answer: found, given: options, move: '/playlist' },
    {
      case: 'leads to the tabs for an unknown series',
      answer: async () => Response.json('', { status: 404 }),
      given: options,
      move: '/(tabs)',
    },
    {
      case: 'without options leads to the player, which asks no more',
      answer: found,
      given: [],
      move: '/playlist',
    },
    { case: 'without options and answer leads to the tabs', answer: noAnswer, given: [], move: '/(tabs)' },
  ])('on the way to a series: $case', async ({ answer, given, move }) => {
    jest.mocked(useLocalSearchParams).mockReturnValue({ seriesId: '7' })
    answers(answer)
    ask(given)
    if (given.length > 0) await press('Skip')
    await act(async () => {})
    expect(hasSeen()).toBe(true)
    expect(moves).toEqual([move])
  })

  test('stays until the service answers', async () => {
    jest.mocked(useLocalSearchParams).mockReturnValue({ seriesId: '7' })
    answers(noAnswer)
    ask(options)
    await press('Skip')
    expect(moves).toEqual([])
    answers(found)
    await press('Skip')
    await act(async () => {})
    expect(moves).toEqual(['/playlist'])
  })
})
