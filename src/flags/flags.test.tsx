import { EventEmitter } from 'node:events'
import { act, renderHook } from '@testing-library/react'
import type { PropsWithChildren } from 'react'
import type { AppStateStatus } from 'react-native'
import type { IToggle, UnleashClient } from 'unleash-proxy-client'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import {
  addABTestOverride,
  clearABTestOverride,
  setDevMenuIsForcedUniversalControl,
  type VariantOverride,
} from '@/state/slices/devMenuSlice'
import { store } from '@/state/store'
import { type AppliedFlags, createAppliedFlags } from './appliedFlags'
import { getSafeABTestStatus } from './getSafeABTestStatus'
import { getSafeFeatureStatus } from './getSafeFeatureStatus'
import { SafeUnleashProvider } from './SafeUnleashProvider'
import { useSafeABTest } from './useSafeABTest'
import { useSafeFlag } from './useSafeFlag'
import { useSafeVariant } from './useSafeVariant'

jest.mock('@/analytics/sendErrorToSentry')
jest.mock('@/analytics/trackInfo')
jest.mock('./unleashClient', () => ({ getAppliedFlags: () => mockFlags }))

type Variant = { name: string; payload?: unknown }

const toToggle = ([name, variant]: [string, Variant]): IToggle => ({
  name,
  enabled: true,
  impressionData: false,
  variant: {
    name: variant.name,
    enabled: variant.name !== 'disabled',
    payload: 'payload' in variant ? { type: 'json', value: JSON.stringify(variant.payload) } : undefined,
  },
})

/** Implements the parts of `UnleashClient` that the flags use. */
class FakeClient extends EventEmitter {
  constructor(
    private toggles: IToggle[],
    private userId = 'u1',
  ) {
    super()
  }
  getAllToggles = () => structuredClone(this.toggles)
  getContext = () => ({ userId: this.userId })
  isEnabled = (name: string) => this.toggles.some((toggle) => toggle.name === name && toggle.enabled)
  getVariant = (name: string) => {
    const toggle = this.toggles.find((candidate) => candidate.name === name)
    return {
      ...(toggle?.variant ?? { name: 'disabled', enabled: false }),
      feature_enabled: toggle?.enabled ?? false,
    }
  }
  change(flags: Record<string, Variant>, userId = this.userId) {
    this.toggles = Object.entries(flags).map(toToggle)
    this.userId = userId
    this.emit('update')
  }
}

let mockFlags: AppliedFlags

/** Starts a client with these flags. `isStored` is false in a first launch, when no flags are stored yet. */
function startClient(flags: Record<string, Variant>, isStored = true) {
  const client = new FakeClient(Object.entries(flags).map(toToggle))
  mockFlags = createAppliedFlags(client as unknown as UnleashClient, isStored ? 'u1' : undefined)
  return client
}

const wrapper = ({ children }: PropsWithChildren) => (
  <SafeUnleashProvider flags={mockFlags}>{children}</SafeUnleashProvider>
)
const render = <Result,>(hook: () => Result) => renderHook(hook, { wrapper }).result

beforeEach(() => {
  jest.clearAllMocks()
  store.dispatch(clearABTestOverride())
  store.dispatch(setDevMenuIsForcedUniversalControl(false))
})

const pricing = { name: 'with_episode_pricing', payload: { enabled: true } }
const banner = { name: 'default', payload: { title: 'Hi' } }
const flags = { testEpisodePricing: pricing, featureWebBanner: banner }
const off: VariantOverride = { name: 'disabled', enabled: false, feature_enabled: false }
const other: VariantOverride = {
  name: 'chosen',
  enabled: true,
  feature_enabled: true,
  payload: { type: 'json', value: '{"enabled":false,"title":"Chosen"}' },
}

type Case = {
  flags: Record<string, Variant>
  isStored?: boolean
  override?: VariantOverride
  isForced?: boolean
  /**
   * The results of `useSafeFlag`, `useSafeVariant`, `useSafeABTest`, `getSafeABTestStatus` and `getSafeFeatureStatus`.
   */
  expected: [boolean, string, string, string, string]
}

it.each<[string, Case]>([
  [
    'that is on',
    {
      flags,
      expected: [true, 'with_episode_pricing', 'with_episode_pricing', 'with_episode_pricing', 'default'],
    },
  ],
  [
    'that the service does not return',
    { flags: {}, expected: [false, 'disabled', 'disabled', 'disabled', 'disabled'] },
  ],
  [
    'that is on before the first response',
    {
      flags,
      isStored: false,
      expected: [true, 'with_episode_pricing', 'disabled', 'disabled', 'default'],
    },
  ],
  [
    'that a tester has overridden',
    { flags: {}, override: other, expected: [true, 'chosen', 'chosen', 'chosen', 'chosen'] },
  ],
  [
    'that a tester has overridden before the first response',
    {
      flags: {},
      isStored: false,
      override: other,
      expected: [true, 'chosen', 'disabled', 'disabled', 'chosen'],
    },
  ],
  [
    'that a tester has switched off',
    { flags, override: off, expected: [false, 'disabled', 'disabled', 'disabled', 'disabled'] },
  ],
  [
    'with an override without `feature_enabled`',
    {
      flags,
      override: { ...other, feature_enabled: undefined },
      expected: [true, 'chosen', 'chosen', 'chosen', 'chosen'],
    },
  ],
  [
    'if the viewer is in the universal control group',
    {
      flags: { ...flags, universalControl: { name: 'default' } },
      expected: [true, 'with_episode_pricing', 'disabled', 'disabled', 'default'],
    },
  ],
  [
    'if a tester forces universal control',
    {
      flags: {},
      override: other,
      isForced: true,
      expected: [true, 'chosen', 'disabled', 'disabled', 'chosen'],
    },
  ],
  [
    'if the viewer is in the holdout group and the test on its list',
    {
      flags: { ...flags, renewalsHoldout: { name: 'default', payload: ['testEpisodePricing'] } },
      override: other,
      expected: [true, 'chosen', 'disabled', 'disabled', 'chosen'],
    },
  ],
  [
    'if the viewer is in the holdout group and other tests are on its list',
    {
      flags: { ...flags, renewalsHoldout: { name: 'default', payload: ['testHorizontal'] } },
      expected: [true, 'with_episode_pricing', 'with_episode_pricing', 'with_episode_pricing', 'default'],
    },
  ],
  [
    'with an invalid payload',
    {
      flags: { testEpisodePricing: { name: 'any', payload: {} }, featureWebBanner: { name: 'default' } },
      expected: [true, 'disabled', 'disabled', 'disabled', 'disabled'],
    },
  ],
])('returns the status of a flag %s', (_, { flags, isStored, override, isForced = false, expected }) => {
  startClient(flags, isStored)
  for (const testKey of ['testEpisodePricing', 'featureWebBanner'])
    if (override) store.dispatch(addABTestOverride({ testKey, data: override }))
  store.dispatch(setDevMenuIsForcedUniversalControl(isForced))
  expect([
    render(() => useSafeFlag('featureWebBanner')).current,
    render(() => useSafeVariant('testEpisodePricing')).current.variantName,
    render(() => useSafeABTest('testEpisodePricing')).current.variantName,
    getSafeABTestStatus('testEpisodePricing').variantName,
    getSafeFeatureStatus('featureWebBanner').variantName,
  ]).toEqual(expected)
})

it.each([
  ['default', { isTestEnabled: false, isDefault: true, isControl: false, isVariant: false }, false],
  ['control_revamp', { isTestEnabled: true, isDefault: false, isControl: true, isVariant: false }, true],
  ['with_search', { isTestEnabled: true, isDefault: false, isControl: false, isVariant: true }, false],
  ['default_control', { isTestEnabled: false, isDefault: true, isControl: false, isVariant: false }, true],
])('recognizes the type of the variant "%s"', (name, expected, isControlInGetter) => {
  startClient({ testSearchPage: { name } })
  expect(render(() => useSafeABTest('testSearchPage')).current).toMatchObject(expected)
  const { isDefault: _, ...status } = { ...expected, isControl: isControlInGetter }
  expect(getSafeABTestStatus('testSearchPage')).toMatchObject(status)
})

describe('changes from the flag service', () => {
  const hookResult = () => render(() => useSafeABTest('testForYouPage')).current.isVariant
  const getterResult = () => getSafeABTestStatus('testForYouPage').isVariant
  const forYou = { testForYouPage: { name: 'with_page' } }
  const move = (state: AppStateStatus) => {
    Object.defineProperty(document, 'visibilityState', {
      value: state === 'active' ? 'visible' : 'hidden',
      configurable: true,
    })
    act(() => void document.dispatchEvent(new Event('visibilitychange')))
  }
  afterEach(() => move('active'))

  it('are applied immediately for a viewer without stored flags', () => {
    const client = startClient({}, false)
    const test = render(() => useSafeABTest('testForYouPage'))
    expect(test.current).toMatchObject({ isReady: false, isVariant: false })
    act(() => client.change(forYou))
    expect(test.current).toMatchObject({ isReady: true, isVariant: true })

    act(() => client.change({}))
    expect(test.current.isVariant).toBe(false)
    act(() => client.change({ ...forYou, universalControl: { name: 'default' } }))
    expect(test.current).toMatchObject({ isUniversalControl: false, isVariant: true })
    act(() => client.change({ ...forYou, universalControl: { name: 'default' } }, 'u2'))
    expect(test.current).toMatchObject({ isUniversalControl: true, isVariant: false })
  })

  it('are applied in the background for a returning viewer, whose groups stay the same', () => {
    const client = startClient({})
    act(() => client.change({ ...forYou, universalControl: { name: 'default' } }))
    expect([hookResult(), getterResult()]).toEqual([false, false])
    move('background')
    expect([hookResult(), getterResult()]).toEqual([true, true])
    act(() => client.change({}))
    expect([hookResult(), getterResult()]).toEqual([false, false])
    move('active')
    act(() => client.change(forYou))
    expect([hookResult(), getterResult()]).toEqual([false, false])
    act(() => client.change(forYou, 'u2'))
    expect([hookResult(), getterResult()]).toEqual([true, true])
  })
})

it('reports an invalid payload only once', () => {
  const invalid = { testDailyPuzzle: { name: 'with_puzzle', payload: { url: 'javascript:alert(1)' } } }
  const client = startClient(invalid)
  render(() => useSafeVariant('testDailyPuzzle'))
  render(() => useSafeABTest('testDailyPuzzle'))
  act(() => client.change(invalid))
  expect(sendErrorToSentry).toHaveBeenCalledTimes(1)
  expect(sendErrorToSentry).toHaveBeenCalledWith({
    name: 'SafeUnleashClient',
    error: expect.any(Error),
    context: { extra: { flagName: 'testDailyPuzzle', variantName: 'with_puzzle' } },
  })
})

describe('the exposure to an A/B test', () => {
  const exposure = [
    'User exposed to AB test',
    { name: 'testEpisodePricing', testVariant: 'with_episode_pricing' },
  ]

  it('is tracked automatically when the test starts, and not again with each render', () => {
    const client = startClient({}, false)
    const { rerender } = renderHook(
      () => useSafeABTest('testEpisodePricing', { shouldTrackExposure: true }),
      { wrapper },
    )
    expect(trackInfo).not.toHaveBeenCalled()
    act(() => client.change(flags))
    rerender()
    expect(jest.mocked(trackInfo).mock.calls).toEqual([exposure])
  })

  it.each([
    [true, 1],
    [false, 2],
  ])('is tracked by `trackExposure` (skipIfAlreadyTracked: %s): %i times', (skipIfAlreadyTracked, times) => {
    startClient(flags)
    const { current } = render(() => useSafeABTest('testEpisodePricing', { skipIfAlreadyTracked }))
    current.trackExposure()
    current.trackExposure()
    expect(trackInfo).toHaveBeenCalledTimes(times)
  })
})
