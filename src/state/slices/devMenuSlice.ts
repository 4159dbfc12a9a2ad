import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { Variant } from '@/contract/toggles'

/** A variant that a tester has chosen, which replaces the one from the flag service. */
export type VariantOverride = Variant

type TestOverride = { testKey: string; data: VariantOverride }

type DevMenuState = {
  abTestOverrides?: Record<string, VariantOverride>
  favoriteABTestFlagKeys?: string[]
  isForcedUniversalControl?: boolean
  featureOneTrustEnabled?: boolean
  userCallOverrides?: { isPromptFastForwardEnabled?: boolean }
}

const initialState: DevMenuState = {}

function addOverride(state: DevMenuState, { testKey, data }: TestOverride) {
  state.abTestOverrides ??= {}
  state.abTestOverrides[testKey] = data
}

export const devMenuSlice = createSlice({
  name: 'devMenu',
  initialState,
  reducers: {
    addABTestOverride(state, { payload }: PayloadAction<TestOverride>) {
      addOverride(state, payload)
    },
    addABTestOverrides(state, { payload }: PayloadAction<TestOverride[]>) {
      for (const override of payload) addOverride(state, override)
    },
    deleteABTestOverride(state, { payload }: PayloadAction<{ testKey: string }>) {
      state.abTestOverrides ??= {}
      delete state.abTestOverrides[payload.testKey]
    },
    clearABTestOverride(state) {
      state.abTestOverrides = {}
    },
    toggleFavoriteABTestFlagKey(state, { payload: flag }: PayloadAction<string>) {
      const favorites = state.favoriteABTestFlagKeys ?? []
      state.favoriteABTestFlagKeys = favorites.includes(flag)
        ? favorites.filter((favorite) => favorite !== flag)
        : [...favorites, flag]
    },
    setDevMenuIsForcedUniversalControl(state, { payload }: PayloadAction<boolean>) {
      state.isForcedUniversalControl = payload
    },
    setFeatureOneTrustEnabled(state, { payload }: PayloadAction<boolean>) {
      state.featureOneTrustEnabled = payload
    },
    toggleUserCallPromptFastForward(state) {
      state.userCallOverrides ??= {}
      const overrides = state.userCallOverrides
      overrides.isPromptFastForwardEnabled = !overrides.isPromptFastForwardEnabled
    },
    clear: () => initialState,
  },
})

export const {
  addABTestOverride,
  addABTestOverrides,
  deleteABTestOverride,
  clearABTestOverride,
  toggleFavoriteABTestFlagKey,
  setDevMenuIsForcedUniversalControl,
  setFeatureOneTrustEnabled,
  toggleUserCallPromptFastForward,
} = devMenuSlice.actions
