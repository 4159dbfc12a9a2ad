import { stateChangedInOtherTab } from '@/state/slices'
import {
  dismissConsentBanner,
  everythingAllowed,
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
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

beforeEach(() => {
  store.dispatch(clearStore())
  takeCalls()
})

it('tells each service once what the viewer has decided, and again after a sign-out', () => {
  const undecided = { ...everythingAllowed, functional: NOT_YET_GATHERED, socialMedia: NOT_YET_GATHERED }
  store.dispatch(markAsInitialized({ preferences: undecided, shouldShowBanner: true }))
  expect(takeCalls()).toEqual(['adjust false', 'branch false', 'iterable false'])
  store.dispatch(updatePreferences({ functional: GIVEN }))
  expect(takeCalls()).toEqual([])

  // The banner closes before all choices are known.
  store.dispatch(dismissConsentBanner())
  store.dispatch(setConsentFlowCompleted(true))
  expect(takeCalls()).toEqual(['iterable true'])
  store.dispatch(updatePreferences({ socialMedia: GIVEN }))
  expect(takeCalls()).toEqual(['adjust true', 'branch true'])
  store.dispatch(updatePreferences({ socialMedia: GIVEN, targeting: DENIED }))
  expect(takeCalls()).toEqual([])

  store.dispatch(clearStore())
  expect(takeCalls()).toEqual([])
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: false }))
  expect(takeCalls()).toEqual(['adjust true', 'branch true', 'iterable true'])

  // The consent service asks again.
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: true }))
  expect(takeCalls()).toEqual(['adjust false', 'branch false', 'iterable false'])
})

it('stops the services after a refusal in another browser tab', () => {
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: false }))
  takeCalls()
  const state = store.getState()
  const preferences = { ...everythingAllowed, functional: DENIED, socialMedia: DENIED }
  store.dispatch(stateChangedInOtherTab({ ...state, oneTrust: { ...state.oneTrust, preferences } }))
  expect(takeCalls()).toEqual(['adjust false', 'branch false', 'iterable false'])
})
