import { EventEmitter } from 'node:events'
import { act, renderHook } from '@testing-library/react'
import type { PropsWithChildren } from 'react'
import type { AppStateStatus } from 'react-native'
import type { IToggle, UnleashClient } from 'unleash-proxy-client'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import {
  clearABTestOverride,
  setABTestOverride,
  setDevMenuIsForcedUniversalControl,
  type VariantOverride,
} from '@/state/slices/devMenuSlice'
import { store } from '@/state/store'
import { createFlagsInForce, type FlagsInForce } from './flagsInForce'
import { getSafeABTestStatus } from './getSafeABTestStatus'
import { getSafeFeatureStatus } from './getSafeFeatureStatus'
import { SafeUnleashProvider } from './SafeUnleashProvider'
import { useSafeABTest } from './useSafeABTest'
import { useSafeFlag } from './useSafeFlag'
import { useSafeVariant } from './useSafeVariant'

jest.mock('@/analytics/sendErrorToSentry')
jest.mock('@/analytics/trackInfo')
jest.mock('./unleashClient', () => ({ getFlagsInForce: () => mockFlags }))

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

/** As much of the flag service's client as the flags ask for. */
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

let mockFlags: FlagsInForce

/** Known from an earlier run, unless the service has never answered. */
function serve(flags: Record<string, Variant>, isKnown = true) {
  const client = new FakeClient(Object.entries(flags).map(toToggle))
  mockFlags = createFlagsInForce(client as unknown as UnleashClient, isKnown ? 'u1' : undefined)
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
  served: Record<string, Variant>
  isKnown?: boolean
  override?: VariantOverride
  isForced?: boolean
  /** `useSafeFlag`, then the variants of the other four: on screens variant and test, outside test and feature. */
  expected: [boolean, string, string, string, string]
}

it.each<[string, Case]>([
  [
    'on',
    {
      served: flags,
      expected: [true, 'with_episode_pricing', 'with_episode_pricing', 'with_episode_pricing', 'default'],
    },
  ],
  [
    'unknown to the service',
    { served: {}, expected: [false, 'disabled', 'disabled', 'disabled', 'disabled'] },
  ],
  [
    'assigned before the service has answered',
    {
      served: flags,
      isKnown: false,
      expected: [true, 'with_episode_pricing', 'disabled', 'disabled', 'default'],
    },
  ],
  [
    'chosen by a tester',
    { served: {}, override: other, expected: [true, 'chosen', 'chosen', 'chosen', 'chosen'] },
  ],
  [
    'chosen before the service has answered',
    {
      served: {},
      isKnown: false,
      override: other,
      expected: [true, 'chosen', 'disabled', 'disabled', 'chosen'],
    },
  ],
  [
    'switched off by a tester',
    { served: flags, override: off, expected: [false, 'disabled', 'disabled', 'disabled', 'disabled'] },
  ],
  [
    'chosen without a state of the feature',
    {
      served: flags,
      override: { ...other, feature_enabled: undefined },
      expected: [true, 'chosen', 'chosen', 'chosen', 'chosen'],
    },
  ],
  [
    'on for a member of the universal control group',
    {
      served: { ...flags, universalControl: { name: 'default' } },
      expected: [true, 'with_episode_pricing', 'disabled', 'disabled', 'default'],
    },
  ],
  [
    'chosen by a tester who forces universal control',
    {
      served: {},
      override: other,
      isForced: true,
      expected: [true, 'chosen', 'disabled', 'disabled', 'chosen'],
    },
  ],
  [
    'on for a member of the holdout that names it',
    {
      served: { ...flags, renewalsHoldout: { name: 'default', payload: ['testEpisodePricing'] } },
      override: other,
      expected: [true, 'chosen', 'disabled', 'disabled', 'chosen'],
    },
  ],
  [
    'on for a member of the holdout that names others',
    {
      served: { ...flags, renewalsHoldout: { name: 'default', payload: ['testHorizontal'] } },
      expected: [true, 'with_episode_pricing', 'with_episode_pricing', 'with_episode_pricing', 'default'],
    },
  ],
  [
    'on with a payload that breaks its schema',
    {
      served: { testEpisodePricing: { name: 'any', payload: {} }, featureWebBanner: { name: 'default' } },
      expected: [true, 'disabled', 'disabled', 'disabled', 'disabled'],
    },
  ],
])('answers for a flag that is %s', (_, { served, isKnown, override, isForced = false, expected }) => {
  serve(served, isKnown)
  if (override)
    store.dispatch(setABTestOverride({ testEpisodePricing: override, featureWebBanner: override }))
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
])('tells what kind of variant "%s" is', (name, expected, isControlOutside) => {
  serve({ testSearchPage: { name } })
  expect(render(() => useSafeABTest('testSearchPage')).current).toMatchObject(expected)
  const { isDefault: _, ...outside } = { ...expected, isControl: isControlOutside }
  expect(getSafeABTestStatus('testSearchPage')).toMatchObject(outside)
})

describe('what the service changes', () => {
  const isShown = () => render(() => useSafeABTest('testForYouPage')).current.isVariant
  const isKnownOutside = () => getSafeABTestStatus('testForYouPage').isVariant
  const forYou = { testForYouPage: { name: 'with_page' } }
  const move = (state: AppStateStatus) => {
    Object.defineProperty(document, 'visibilityState', {
      value: state === 'active' ? 'visible' : 'hidden',
      configurable: true,
    })
    act(() => void document.dispatchEvent(new Event('visibilitychange')))
  }
  afterEach(() => move('active'))

  it('shows at once to a viewer without kept flags', () => {
    const client = serve({}, false)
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

  it('waits until nobody is looking, and the groups of the run stay', () => {
    const client = serve({})
    act(() => client.change({ ...forYou, universalControl: { name: 'default' } }))
    expect([isShown(), isKnownOutside()]).toEqual([false, false])
    move('background')
    expect([isShown(), isKnownOutside()]).toEqual([true, true])
    act(() => client.change({}))
    expect([isShown(), isKnownOutside()]).toEqual([false, false])
    move('active')
    act(() => client.change(forYou))
    expect([isShown(), isKnownOutside()]).toEqual([false, false])
    act(() => client.change(forYou, 'u2'))
    expect([isShown(), isKnownOutside()]).toEqual([true, true])
  })
})

it('reports a broken payload once, whoever reads it and however often it comes', () => {
  const broken = { testDailyPuzzle: { name: 'with_puzzle', payload: { url: 'javascript:alert(1)' } } }
  const client = serve(broken)
  render(() => useSafeVariant('testDailyPuzzle'))
  render(() => useSafeABTest('testDailyPuzzle'))
  act(() => client.change(broken))
  expect(sendErrorToSentry).toHaveBeenCalledTimes(1)
  expect(sendErrorToSentry).toHaveBeenCalledWith({
    name: 'SafeUnleashClient',
    error: expect.any(Error),
    context: { extra: { flagName: 'testDailyPuzzle', variantName: 'with_puzzle' } },
  })
})

describe('exposure', () => {
  const exposure = [
    'User exposed to AB test',
    { name: 'testEpisodePricing', testVariant: 'with_episode_pricing' },
  ]

  it('is tracked by itself once the test runs, and not again with each drawing', () => {
    const client = serve({}, false)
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
  ])('is tracked on demand, with skipIfAlreadyTracked %s %i times', (skipIfAlreadyTracked, times) => {
    serve(flags)
    const { current } = render(() => useSafeABTest('testEpisodePricing', { skipIfAlreadyTracked }))
    current.trackExposure()
    current.trackExposure()
    expect(trackInfo).toHaveBeenCalledTimes(times)
  })
})
