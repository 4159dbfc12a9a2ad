import { api } from '@/client/serviceClient'
import * as consentSdk from '@/platform/services/consentSdk'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import { setFeatureOneTrustEnabled } from '@/state/slices/devMenuSlice'
import {
  everythingAllowed,
  OneTrustConsentStatus,
  resetConsent,
  setOneTrustEnabled,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { mayTrack } from './mayTrack'
import { registerConsentListeners } from './registerConsentListeners'

jest.mock('@/client/serviceClient', () => ({
  api: { v1: { featureFlags: { getFeatureFlags: { query: jest.fn() } } } },
}))
jest.mock('@/platform/services/consentSdk')

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus
const fetchFlags = api.v1.featureFlags.getFeatureFlags.query as unknown as jest.Mock
const sdk = jest.mocked(consentSdk)

const flagResponse = (featureFlags: object) => async () => ({ status: 200, body: { featureFlags } })
const pass = (time = 0) => jest.advanceTimersByTimeAsync(time)
const consent = () => store.getState().oneTrust

const allGiven = {
  isInitialized: true,
  isOneTrustEnabled: false,
  showConsentBanner: false,
  consentFlowCompleted: true,
  preferences: everythingAllowed,
}

/** Makes the consent service report that the viewer has changed a choice. */
let changeConsent: (categoryId: string, isConsented: boolean) => void
sdk.subscribeToConsentChanges.mockImplementation((_, callback) => {
  changeConsent = callback
})

registerConsentListeners()

beforeEach(async () => {
  jest.useFakeTimers()
  // `clearStore` also asks for consent. Wait for the response.
  fetchFlags.mockImplementation(flagResponse({}))
  store.dispatch(clearStore())
  await pass()
  jest.clearAllMocks()
  sdk.initializeOneTrustSDK.mockResolvedValue()
  sdk.shouldShowBanner.mockResolvedValue(true)
  sdk.getConsentStatusForCategory.mockImplementation(async (id) => ({ C0001: true, C0004: false })[id])
})
afterEach(() => jest.useRealTimers())

it.each([
  ['the flag is missing', flagResponse({}), false, false],
  ['the flag is off', flagResponse({ featureOneTrust: false }), false, false],
  ['the flag is on', flagResponse({ featureOneTrust: true }), false, true],
  ['a tester has enabled it', flagResponse({}), true, true],
  ['the service fails', async () => ({ status: 500, body: '' }), true, false],
  [
    'the service does not respond',
    () => Promise.reject(new TypeError('Network request failed')),
    true,
    false,
  ],
])('decides whether to start the consent service if %s', async (_, respond, isEnabledByTester, isRunning) => {
  fetchFlags.mockImplementation(respond)
  store.dispatch(resetConsent())
  store.dispatch(setFeatureOneTrustEnabled(isEnabledByTester))
  store.dispatch(markStoreAsInitialized())
  await pass()
  expect(sdk.initializeOneTrustSDK).toHaveBeenCalledTimes(isRunning ? 1 : 0)
  expect(consent()).toEqual(
    isRunning
      ? {
          isInitialized: true,
          isOneTrustEnabled: true,
          showConsentBanner: true,
          consentFlowCompleted: false,
          preferences: {
            necessary: GIVEN,
            performance: NOT_YET_GATHERED,
            functional: NOT_YET_GATHERED,
            // The consent service reports a refusal for this category, although the viewer hasn't answered yet.
            targeting: NOT_YET_GATHERED,
            socialMedia: NOT_YET_GATHERED,
          },
        }
      : allGiven,
  )
})

it.each([
  ['the main service', { isOn: true, isAsked: true }],
  ['the main service', { isOn: false, isAsked: false }],
  ['the consent service', { isOn: true, isAsked: true }],
])(
  'opens the app after 5 seconds without %s, and applies its late response: %j',
  async (lateService, { isOn, isAsked }) => {
    const takeSixSeconds = () => new Promise<void>((resolve) => setTimeout(resolve, 6000))
    fetchFlags.mockImplementation(async () => {
      if (lateService === 'the main service') await takeSixSeconds()
      return flagResponse({ featureOneTrust: isOn })()
    })
    if (lateService === 'the consent service') sdk.initializeOneTrustSDK.mockImplementation(takeSixSeconds)
    store.dispatch(resetConsent())
    store.dispatch(markStoreAsInitialized())
    await pass(4999)
    expect(consent().isInitialized).toBe(false)
    await pass(1)
    expect(consent()).toMatchObject({ isInitialized: true, showConsentBanner: false })
    // Until the late response arrives, no service may track the viewer.
    expect(mayTrack('iterable', store.getState())).toBe(false)
    expect(mayTrack('adjust', store.getState())).toBe(false)
    await pass(1000)
    expect(consent().showConsentBanner).toBe(isAsked)
    expect(mayTrack('adjust', store.getState())).toBe(!isAsked)
  },
)

describe('with the consent service enabled', () => {
  beforeEach(() => fetchFlags.mockImplementation(flagResponse({ featureOneTrust: true })))

  it.each([
    ['the consent service', () => sdk.initializeOneTrustSDK.mockRejectedValue(new Error('down'))],
    ['the main service', () => fetchFlags.mockRejectedValue(new TypeError('Network request failed'))],
  ])('keeps a refusal after two sign-outs while %s is down, and applies further changes', async (_, fail) => {
    sdk.shouldShowBanner.mockResolvedValue(false)
    sdk.getConsentStatusForCategory.mockResolvedValue(true)
    store.dispatch(clearStore())
    await pass()
    changeConsent('C0003', false)
    await pass(500)

    fail()
    store.dispatch(clearStore())
    store.dispatch(clearStore())
    await pass()
    expect(consent()).toEqual({
      ...allGiven,
      isOneTrustEnabled: true,
      preferences: { ...everythingAllowed, functional: DENIED },
    })
    changeConsent('C0005', false)
    await pass(500)
    expect(mayTrack('adjust', store.getState())).toBe(false)
  })

  it('ignores a refusal only while the consent service is disabled', async () => {
    sdk.shouldShowBanner.mockResolvedValue(false)
    sdk.getConsentStatusForCategory.mockResolvedValue(false)
    const launches: [() => Promise<unknown>, boolean][] = [
      [flagResponse({ featureOneTrust: true }), false],
      [flagResponse({}), true],
      [() => Promise.reject(new TypeError('Network request failed')), false],
    ]
    for (const [respond, isAllowed] of launches) {
      fetchFlags.mockImplementation(respond)
      store.dispatch(clearStore())
      await pass()
      expect(mayTrack('adjust', store.getState())).toBe(isAllowed)
    }
  })

  it('applies a refusal if the main service fails while the viewer is choosing', async () => {
    sdk.shouldShowBanner.mockResolvedValue(false)
    sdk.getConsentStatusForCategory.mockResolvedValue(true)
    store.dispatch(clearStore())
    await pass()
    fetchFlags.mockRejectedValue(new TypeError('Network request failed'))
    store.dispatch(clearStore())
    await pass()
    expect(consent()).toEqual(allGiven)
    changeConsent('C0005', false)
    await pass(500)
    expect(mayTrack('adjust', store.getState())).toBe(false)
  })

  it('does not treat an unanswered banner as a refusal', async () => {
    store.dispatch(clearStore())
    await pass()
    const { preferences } = consent()
    // At each start, the consent service reports a refusal for viewers who haven't answered yet.
    changeConsent('C0003', false)
    await pass(500)
    expect(consent()).toMatchObject({ showConsentBanner: true, preferences })
  })

  it('applies several changes together, half a second after the last one', async () => {
    sdk.shouldShowBanner.mockResolvedValue(false)
    store.dispatch(clearStore())
    await pass()
    const updates = jest.fn()
    const stop = store.subscribe(updates)
    changeConsent('C0003', true)
    await pass(400)
    changeConsent('C0003', false)
    changeConsent('C0005', true)
    changeConsent('C0099', true)
    await pass(499)
    expect(updates).not.toHaveBeenCalled()
    await pass(1)
    expect(updates).toHaveBeenCalledTimes(1)
    expect(consent().preferences).toMatchObject({ necessary: GIVEN, functional: DENIED, socialMedia: GIVEN })
    stop()
  })

  it('applies a change immediately if the viewer leaves the app', async () => {
    sdk.shouldShowBanner.mockResolvedValue(false)
    store.dispatch(clearStore())
    await pass()
    changeConsent('C0003', false)
    const visibility = jest.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
    document.dispatchEvent(new Event('visibilitychange'))
    visibility.mockRestore()
    expect(consent().preferences.functional).toBe(DENIED)
  })

  it('asks again after a reset', async () => {
    store.dispatch(clearStore())
    await pass()
    store.dispatch(resetConsent())
    expect(consent().isInitialized).toBe(false)
    await pass()
    expect(sdk.clearOneTrustData).toHaveBeenCalledTimes(1)
    expect(sdk.initializeOneTrustSDK).toHaveBeenCalledTimes(2)
    expect(consent()).toMatchObject({ isInitialized: true, showConsentBanner: true })
  })

  it('ignores a response from before a sign-out', async () => {
    fetchFlags.mockImplementationOnce(async () => {
      await new Promise((resolve) => setTimeout(resolve, 6000))
      return flagResponse({})()
    })
    store.dispatch(clearStore())
    await pass(5500)
    store.dispatch(clearStore())
    await pass(6000)
    expect(consent()).toMatchObject({ isOneTrustEnabled: true, showConsentBanner: true })
  })

  it('ignores a late response after a reset while the consent service is disabled', async () => {
    sdk.initializeOneTrustSDK.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 6000)))
    store.dispatch(clearStore())
    await pass(5500)
    store.dispatch(setOneTrustEnabled(false))
    store.dispatch(resetConsent())
    await pass(6000)
    expect(consent().isInitialized).toBe(false)
  })
})
