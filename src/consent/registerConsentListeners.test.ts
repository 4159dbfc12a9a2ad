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
const askFlags = api.v1.featureFlags.getFeatureFlags.query as unknown as jest.Mock
const sdk = jest.mocked(consentSdk)

const flagAnswer = (featureFlags: object) => async () => ({ status: 200, body: { featureFlags } })
const pass = (time = 0) => jest.advanceTimersByTimeAsync(time)
const consent = () => store.getState().oneTrust

const everythingGiven = {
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

/** What the consent service tells of changes. */
let changeConsent: (categoryId: string, isConsented: boolean) => void
const unsubscribe = jest.fn()

registerConsentListeners()

beforeEach(async () => {
  jest.useFakeTimers()
  // The reset sets consent going as well: let it end.
  askFlags.mockImplementation(flagAnswer({}))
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

it('holds to a refusal while the viewer is asked again, also where the next start is without a line', async () => {
  askFlags.mockImplementation(flagAnswer({ featureOneTrust: true }))
  sdk.getConsentStatusForCategory.mockImplementation(async (id) => id === 'C0001')
  for (const isAsking of [false, true]) {
    sdk.shouldShowBanner.mockResolvedValue(isAsking)
    store.dispatch(clearStore())
    await pass()
  }
  askFlags.mockRejectedValue(new TypeError('Network request failed'))
  store.dispatch(clearStore())
  await pass()
  expect(consent().preferences).toMatchObject({ functional: DENIED, socialMedia: DENIED })
})

it.each([
  ['the flag is missing', flagAnswer({}), false, false],
  ['the flag is off', flagAnswer({ featureOneTrust: false }), false, false],
  ['the flag is on', flagAnswer({ featureOneTrust: true }), false, true],
  ['a tester wants it', flagAnswer({}), true, true],
  ['the service fails', async () => ({ status: 500, body: '' }), true, false],
  ['the service is out of reach', () => Promise.reject(new TypeError('Network request failed')), true, false],
])('decides when %s', async (_, answer, isWantedByTester, isRunning) => {
  askFlags.mockImplementation(answer)
  store.dispatch(resetConsent())
  store.dispatch(setFeatureOneTrustEnabled(isWantedByTester))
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
            // The service says no of it as well, before anybody was asked.
            targeting: NOT_YET_GATHERED,
            socialMedia: NOT_YET_GATHERED,
          },
        }
      : everythingGiven,
  )
})

it.each([
  ['the main service', { isOn: true, isAsked: true }],
  ['the main service', { isOn: false, isAsked: false }],
  ['the consent service', { isOn: true, isAsked: true }],
])('opens after 5 seconds without %s, whose late answer counts: %j', async (who, { isOn, isAsked }) => {
  const takeSixSeconds = () => new Promise<void>((resolve) => setTimeout(resolve, 6000))
  askFlags.mockImplementation(async () => {
    if (who === 'the main service') await takeSixSeconds()
    return flagAnswer({ featureOneTrust: isOn })()
  })
  if (who === 'the consent service') sdk.initializeOneTrustSDK.mockImplementation(takeSixSeconds)
  store.dispatch(resetConsent())
  await pass()
  store.dispatch(markStoreAsInitialized())
  await pass(4999)
  expect(consent().isInitialized).toBe(false)
  await pass(1)
  expect(consent()).toMatchObject({ isInitialized: true, showConsentBanner: false })
  // Nobody has said yet that they may.
  expect(canInitializeIterable(store.getState())).toBe(false)
  expect(canInitializeAdjust(store.getState())).toBe(false)
  await pass(1000)
  expect(consent().showConsentBanner).toBe(isAsked)
  expect(canInitializeAdjust(store.getState())).toBe(!isAsked)
})

describe('with the consent service on', () => {
  beforeEach(() => askFlags.mockImplementation(flagAnswer({ featureOneTrust: true })))

  it('allows everything when it does not start', async () => {
    sdk.initializeOneTrustSDK.mockRejectedValue(new Error('no settings'))
    store.dispatch(clearStore())
    await pass()
    expect(consent()).toEqual(everythingGiven)
  })

  it.each([
    ['the consent service', () => sdk.initializeOneTrustSDK.mockRejectedValue(new Error('down'))],
    ['the main service', () => askFlags.mockRejectedValue(new TypeError('Network request failed'))],
  ])(
    'keeps to a refusal while %s is down, also after a sign-out, and to what changes then',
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
        // The first of them as the service has told at its start.
        preferences: { targeting: DENIED, functional: DENIED, performance: GIVEN, socialMedia: GIVEN },
      })
      expect(canInitializeIterable(store.getState())).toBe(false)
      expect(canInitializeAdjust(store.getState())).toBe(true)

      changeConsent('C0005', false)
      await pass(500)
      expect(canInitializeAdjust(store.getState())).toBe(false)
    },
  )

  it('takes nobody who is still being asked for one who has refused', async () => {
    store.dispatch(clearStore())
    await pass()
    const { preferences } = consent()
    // As the service does at each start.
    changeConsent('C0003', false)
    await pass(500)
    expect(consent()).toMatchObject({ showConsentBanner: true, preferences })
  })

  it('takes over changes together, half a second after the last', async () => {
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

  it('starts once, and anew after a reset', async () => {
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

  it('listens once when two starts overlap', async () => {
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
