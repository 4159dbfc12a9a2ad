import type { UnknownAction } from '@reduxjs/toolkit'
import { stateChangedInOtherTab } from '@/state/slices'
import {
  type ConsentPreferences,
  dismissConsentBanner,
  everythingAllowed,
  everythingRefused,
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { registerTrackingServices } from './registerTrackingServices'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

const calls: string[] = []
/** Returns the service calls since `takeCalls` was last called. */
const takeCalls = () => calls.splice(0)
const createService = (name: string) => ({
  setTrackingEnabled: (isEnabled: boolean) => void calls.push(`${name} ${isEnabled}`),
})

registerTrackingServices({
  adjust: createService('adjust'),
  branch: createService('branch'),
  iterable: createService('iterable'),
})

const choose = (socialMedia: OneTrustConsentStatus, functional = socialMedia): ConsentPreferences => ({
  ...everythingAllowed,
  functional,
  socialMedia,
})
const launch = (preferences: ConsentPreferences, { isBannerDue = false } = {}) =>
  markAsInitialized({ preferences, shouldShowBanner: isBannerDue })
const answerBanner = (preferences: ConsentPreferences) => [
  updatePreferences(preferences),
  dismissConsentBanner(),
  setConsentFlowCompleted(true),
]
const changeInOtherTab = (preferences: ConsentPreferences) => {
  const state = store.getState()
  return stateChangedInOtherTab({ ...state, oneTrust: { ...state.oneTrust, preferences } })
}

const undecided = choose(NOT_YET_GATHERED)
const firstBanner = launch(undecided, { isBannerDue: true })
const allowed = launch(everythingAllowed)

it.each<{ event: string; before?: UnknownAction[]; actions: () => UnknownAction[]; expected: string[] }>([
  {
    event: 'the viewer does not need to answer',
    actions: () => [allowed],
    expected: ['adjust true', 'branch true', 'iterable true'],
  },
  {
    event: 'the first banner opens',
    actions: () => [firstBanner],
    expected: ['adjust false', 'iterable false'],
  },
  {
    event: 'the first banner opens, but all categories are on by default',
    actions: () => [launch(everythingAllowed, { isBannerDue: true })],
    expected: ['adjust false', 'iterable true'],
  },
  {
    event: 'the viewer accepts',
    before: [firstBanner],
    actions: () => answerBanner(everythingAllowed),
    expected: ['iterable true', 'adjust true', 'branch true'],
  },
  {
    event: 'the viewer refuses',
    before: [firstBanner],
    actions: () => answerBanner(choose(DENIED)),
    expected: ['branch false'],
  },
  {
    event: 'a banner opens late, after the services were enabled',
    before: [allowed],
    actions: () => [firstBanner],
    expected: ['adjust false', 'iterable false'],
  },
  {
    event: 'the viewer refuses in a late banner, but has not closed the preference center yet',
    before: [allowed, firstBanner],
    actions: () => [
      setConsentFlowCompleted(false),
      updatePreferences(everythingRefused),
      dismissConsentBanner(),
    ],
    expected: ['branch false'],
  },
  {
    event: 'the viewer has allowed one category, and the other one is unknown',
    actions: () => [launch(choose(NOT_YET_GATHERED, GIVEN))],
    expected: ['adjust false', 'iterable true'],
  },
  {
    event: 'an unknown choice arrives',
    before: [launch(undecided)],
    actions: () => [updatePreferences({ socialMedia: GIVEN })],
    expected: ['adjust true', 'branch true'],
  },
  {
    event: 'the viewer changes one choice',
    before: [allowed],
    actions: () => [updatePreferences({ functional: DENIED })],
    expected: ['iterable false'],
  },
  {
    event: 'the viewer refuses in another browser tab',
    before: [allowed],
    actions: () => [changeInOtherTab(choose(DENIED))],
    expected: ['adjust false', 'branch false', 'iterable false'],
  },
  { event: 'the viewer signs out', before: [allowed], actions: () => [clearStore()], expected: [] },
  {
    event: 'the first banner opens again after a reset',
    before: [allowed, clearStore(), setOneTrustEnabled(true)],
    actions: () => [firstBanner],
    expected: ['adjust false', 'iterable false'],
  },
])('calls $expected when $event', ({ before = [], actions, expected }) => {
  for (const action of [clearStore(), setOneTrustEnabled(true), ...before]) store.dispatch(action)
  takeCalls()
  for (const action of actions()) store.dispatch(action)
  expect(takeCalls()).toEqual(expected)
})
