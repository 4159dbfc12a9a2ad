import { fireEvent, render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import type { Variant } from '@/contract/toggles'
import { clearABTestOverride } from '@/state/slices/devMenuSlice'
import { store } from '@/state/store'
import { ExperimentPicker, ReleasePicker } from './VariantPicker'

jest.mock('expo-router', () => ({ router: { push: () => mockRestarts++ } }))
jest.mock('@/flags/SafeUnleashProvider', () => ({ useClientVariant: () => mockOriginal }))
jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: () => ({ variantName: mockEffective }) }))
jest.mock('@/flags/useSafeFlag', () => ({ useSafeFlag: () => mockOriginal.feature_enabled }))
jest.mock('@/client/serviceClient', () => ({
  api: { v1: { unleash: { admin: { getVariant: { useQuery: () => ({ data: { body: mockListed } }) } } } } },
}))
let mockRestarts: number
let mockOriginal: Variant
let mockEffective: string
let mockListed: { name: string; payload?: Variant['payload'] }[]

const payload = { type: 'json', value: '{"a":1}' }
const off = { name: 'disabled', enabled: false }
const assigned = { name: 'control', enabled: true }
const variants = [{ name: 'one', payload }, { name: 'two' }]

beforeEach(() => {
  mockRestarts = 0
  store.dispatch(clearABTestOverride())
})

it.each([
  { act: 'on', original: off, list: variants, override: { name: 'one', payload, enabled: true } },
  { act: 'on', original: off, list: [], override: undefined, restarts: 0 },
  { act: 'on', original: assigned, list: variants, override: undefined },
  { act: 'off', original: assigned, list: variants, override: off },
  { act: 'two', original: off, list: variants, override: { name: 'two', enabled: true } },
  { act: 'Disabled', original: assigned, list: variants, override: off },
])(
  'stores an override for the variant "$original.name" after a tap on "$act"',
  ({ act, original, list, override, restarts = 1 }) => {
    mockOriginal = original
    mockListed = list
    mockEffective = act === 'on' ? 'disabled' : 'control'
    render(
      <Provider store={store}>
        <ExperimentPicker name="testFlagA" />
      </Provider>,
    )
    const role = { on: 'switch', off: 'switch', Disabled: 'button' }[act] ?? 'checkbox'
    fireEvent.click(screen.getByRole(role, { name: role === 'switch' ? 'testFlagA' : act }))
    expect(store.getState().devMenu.abTestOverrides).toEqual(override ? { testFlagA: override } : {})
    expect(mockRestarts).toBe(restarts)
  },
)

it('stores an override that switches a feature off', () => {
  mockOriginal = { name: 'disabled', enabled: false, feature_enabled: true }
  render(
    <Provider store={store}>
      <ReleasePicker name="featureAirPlay" />
    </Provider>,
  )
  expect(screen.getByText('Enabled')).toBeTruthy()
  fireEvent.click(screen.getByRole('switch'))
  expect(store.getState().devMenu.abTestOverrides).toEqual({
    featureAirPlay: { name: '-', enabled: false, feature_enabled: false },
  })
})
