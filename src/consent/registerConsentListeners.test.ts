import { api } from '@/client/serviceClient'
import * as consentSdk from '@/platform/services/consentSdk'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import { setFeatureOneTrustEnabled } from '@/state/slices/devMenuSlice'
import { initialize, OneTrustConsentStatus, resetConsent } from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { canInitializeAdjust, canInitializeIterable } from './consentServiceRequirements'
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
  preferences: {
    necessary: GIVEN,
    performance: GIVEN,
    functional: GIVEN,
    targeting: GIVEN,
    socialMedia: GIVEN,
  },
}

/** Makes the consent service report that the viewer has changed a choice. */
let changeConsent: (categoryId: string, isConsented: boolean) => void
const unsubscribe = jest.fn()

registerConsentListeners()

beforeEach(async () => {
  jest.useFakeTimers()
  // `clearStore` also starts the consent service. Wait until it has started.
  fetchFlags.mockImplementation(flagResponse({}))
  store.dispatch(clearStore())
  await pass()
  jest.clearAllMocks()
  sdk.initializeOneTrustSDK.mockResolvedValue()
  sdk.shouldShowBanner.mockResolvedValue(true)
  sdk.getConsentStatusForCategory.mockImplementation(async (id) => ({ C0001: true, C0004: false })[id])
  sdk.subscribeToConsentChanges.mockImplementation((_, callback) => {
    changeConsent = callback
    return unsubscribe
  })
})
afterEach(() => jest.useRealTimers())

it('keeps a refusal while the banner is shown again, and after two sign-outs without a connection', async () => {
  fetchFlags.mockImplementation(flagResponse({ featureOneTrust: true }))
  sdk.getConsentStatusForCategory.mockImplementation(async (id) => id === 'C0001')
  for (const isBannerUnanswered of [false, true]) {
    sdk.shouldShowBanner.mockResolvedValue(isBannerUnanswered)
    store.dispatch(clearStore())
    await pass()
  }
  fetchFlags.mockRejectedValue(new TypeError('Network request failed'))
  store.dispatch(clearStore())
  store.dispatch(clearStore())
  await pass()
  expect(consent().preferences).toMatchObject({ functional: DENIED, socialMedia: DENIED })
})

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
    await pass()
    store.dispatch(markStoreAsInitialized())
    await pass(4999)
    expect(consent().isInitialized).toBe(false)
    await pass(1)
    expect(consent()).toMatchObject({ isInitialized: true, showConsentBanner: false })
    // Until the late response arrives, no service may track the viewer.
    expect(canInitializeIterable(store.getState())).toBe(false)
    expect(canInitializeAdjust(store.getState())).toBe(false)
    await pass(1000)
    expect(consent().showConsentBanner).toBe(isAsked)
    expect(canInitializeAdjust(store.getState())).toBe(!isAsked)
  },
)

describe('with the consent service enabled', () => {
  beforeEach(() => fetchFlags.mockImplementation(flagResponse({ featureOneTrust: true })))

  it('allows everything if it fails to start', async () => {
    sdk.initializeOneTrustSDK.mockRejectedValue(new Error('no settings'))
    store.dispatch(clearStore())
    await pass()
    expect(consent()).toEqual(allGiven)
  })

  it.each([
    ['the consent service', () => sdk.initializeOneTrustSDK.mockRejectedValue(new Error('down'))],
    ['the main service', () => fetchFlags.mockRejectedValue(new TypeError('Network request failed'))],
  ])(
    'keeps a refusal, also after a sign-out, while %s is down, and applies further changes',
    async (_, fail) => {
      sdk.shouldShowBanner.mockResolvedValue(false)
      store.dispatch(clearStore())
      await pass()
      changeConsent('C0003', false)
      await pass(500)

      fail()
      store.dispatch(clearStore())
      await pass()
      expect(consent()).toMatchObject({
        isInitialized: true,
        showConsentBanner: false,
        consentFlowCompleted: true,
        // `targeting` was already denied when the service started.
        preferences: { targeting: DENIED, functional: DENIED, performance: GIVEN, socialMedia: GIVEN },
      })
      expect(canInitializeIterable(store.getState())).toBe(false)
      expect(canInitializeAdjust(store.getState())).toBe(true)

      changeConsent('C0005', false)
      await pass(500)
      expect(canInitializeAdjust(store.getState())).toBe(false)
    },
  )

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

  it('starts once, and again after a reset', async () => {
    store.dispatch(clearStore())
    await pass()
    store.dispatch(initialize())
    await pass()
    expect(sdk.initializeOneTrustSDK).toHaveBeenCalledTimes(1)

    store.dispatch(resetConsent())
    await pass()
    expect(sdk.clearOneTrustData).toHaveBeenCalledTimes(1)
    expect(sdk.initializeOneTrustSDK).toHaveBeenCalledTimes(2)
    expect(unsubscribe).toHaveBeenCalled()
    expect(consent().isInitialized).toBe(true)
  })

  it('subscribes to changes only once if two starts overlap', async () => {
    store.dispatch(clearStore())
    store.dispatch(clearStore())
    await pass()
    store.dispatch(resetConsent())
    store.dispatch(initialize())
    await pass()
    const { calls } = sdk.subscribeToConsentChanges.mock
    expect(calls.length - unsubscribe.mock.calls.length).toBeLessThanOrEqual(1)
  })
})
