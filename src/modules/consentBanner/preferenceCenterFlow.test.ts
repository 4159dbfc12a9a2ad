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
  const preferences = { ...consent().preferences, necessary: GIVEN, functional: NOT_YET_GATHERED }
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
})
afterEach(() => jest.useRealTimers())

test('denies everything, and completes the consent flow with the first change in the preference center', async () => {
  let reportAction = (_action: string) => {}
  sdk.subscribePreferenceCenterActions.mockImplementation((callback) => {
    reportAction = callback
    return () => {}
  })
  await customize()
  expect(consent()).toMatchObject({ showConsentBanner: false, consentFlowCompleted: false })
  expect(consent().preferences).toMatchObject({ necessary: GIVEN, functional: DENIED, socialMedia: DENIED })
  // The delay and the banner's `onDismiss` must not open it twice.
  jest.advanceTimersByTime(200)
  openPreferenceCenter()
  expect(sdk.showPreferenceCenterUI).toHaveBeenCalledTimes(1)
  reportAction('consent-saved')
  expect(consent().consentFlowCompleted).toBe(true)
})

test('keeps the banner if the refusal cannot be saved', async () => {
  sdk.declineAllConsent.mockRejectedValue(new Error('The storage is full'))
  const before = consent()
  await expect(customize()).rejects.toThrow()
  jest.advanceTimersByTime(200)
  expect(sdk.showPreferenceCenterUI).not.toHaveBeenCalled()
  expect(consent()).toBe(before)
})
