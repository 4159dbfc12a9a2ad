import { followConsentChanges } from '@/consent/followConsentChanges'
import * as consentSdk from '@/platform/services/consentSdk'
import { markAsInitialized, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'
import { customize, openPreferenceCenter } from './preferenceCenterFlow'

jest.mock('@/platform/services/consentSdk')

const sdk = jest.mocked(consentSdk)
const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus
const consent = () => store.getState().oneTrust

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  const preferences = {
    ...consent().preferences,
    necessary: GIVEN,
    functional: NOT_YET_GATHERED,
    // Allowed by default, which isn't the viewer's choice.
    targeting: GIVEN,
  }
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
})
afterEach(() => jest.useRealTimers())

test('denies everything, and completes the consent flow with the first change in the preference center', async () => {
  followConsentChanges()
  await customize()
  expect(consent()).toMatchObject({ showConsentBanner: false, consentFlowCompleted: false })
  expect(consent().preferences).toEqual({
    necessary: GIVEN,
    performance: DENIED,
    functional: DENIED,
    targeting: DENIED,
    socialMedia: DENIED,
  })
  // The delay and the banner's `onDismiss` must not open it twice.
  jest.advanceTimersByTime(200)
  openPreferenceCenter()
  expect(sdk.showPreferenceCenterUI).toHaveBeenCalledTimes(1)
  sdk.subscribeToConsentChanges.mock.calls[0]?.[1]('C0005', true)
  sdk.showPreferenceCenterUI.mock.calls[0]?.[0]?.()
  // Without the new choice, the outside services would now receive a refusal.
  expect(consent()).toMatchObject({ consentFlowCompleted: true, preferences: { socialMedia: GIVEN } })
})

test('keeps the banner if the refusal cannot be saved', async () => {
  sdk.declineAllConsent.mockRejectedValue(new Error('The storage is full'))
  const before = consent()
  await expect(customize()).rejects.toThrow()
  jest.advanceTimersByTime(200)
  expect(sdk.showPreferenceCenterUI).not.toHaveBeenCalled()
  expect(consent()).toBe(before)
})
