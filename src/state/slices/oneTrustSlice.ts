import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

export enum OneTrustConsentStatus {
  GIVEN = 1,
  DENIED = 0,
  NOT_YET_GATHERED = -1,
}

export const ONE_TRUST_CATEGORY_IDS = {
  necessary: 'C0001',
  performance: 'C0002',
  functional: 'C0003',
  targeting: 'C0004',
  socialMedia: 'C0005',
} as const

export type ConsentCategory = keyof typeof ONE_TRUST_CATEGORY_IDS
export const consentCategories = Object.keys(ONE_TRUST_CATEGORY_IDS) as ConsentCategory[]

export type ConsentPreferences = Record<ConsentCategory, OneTrustConsentStatus>

const setAll = (status: OneTrustConsentStatus) =>
  Object.fromEntries(consentCategories.map((name) => [name, status])) as ConsentPreferences

export const everythingAllowed = setAll(OneTrustConsentStatus.GIVEN)

/** Viewers can't refuse the necessary category. */
export const everythingRefused: ConsentPreferences = {
  ...setAll(OneTrustConsentStatus.DENIED),
  necessary: OneTrustConsentStatus.GIVEN,
}

const initialState = {
  /**
   * True once the app has asked for consent in this launch, even if there is no response yet. Also true if the viewer has
   * answered the previous launch's banner before that. Not persisted.
   */
  isInitialized: false,
  isOneTrustEnabled: false,
  preferences: setAll(OneTrustConsentStatus.NOT_YET_GATHERED),
  showConsentBanner: false,
  consentFlowCompleted: false,
}

export const oneTrustSlice = createSlice({
  name: 'oneTrust',
  initialState,
  reducers: {
    markAsInitialized(
      state,
      { payload }: PayloadAction<{ preferences: ConsentPreferences; shouldShowBanner: boolean }>,
    ) {
      state.isInitialized = true
      state.preferences = payload.preferences
      state.showConsentBanner = payload.shouldShowBanner
      if (!payload.shouldShowBanner) state.consentFlowCompleted = true
    },
    setOneTrustEnabled(state, { payload }: PayloadAction<boolean>) {
      state.isOneTrustEnabled = payload
    },
    updatePreferences(state, { payload }: PayloadAction<Partial<ConsentPreferences>>) {
      Object.assign(state.preferences, payload)
      // The service may have been disabled while the viewer was choosing. `mayTrack` would then ignore their refusal.
      if (Object.values(payload).includes(OneTrustConsentStatus.DENIED)) state.isOneTrustEnabled = true
    },
    /** Call this when the viewer has answered the banner. */
    dismissConsentBanner(state) {
      state.isInitialized = true
      state.showConsentBanner = false
    },
    setConsentFlowCompleted(state, { payload }: PayloadAction<boolean>) {
      state.consentFlowCompleted = payload
    },
    resetConsent: ({ isOneTrustEnabled }) => ({ ...initialState, isOneTrustEnabled }),
  },
})

type Root = { oneTrust: ReturnType<typeof oneTrustSlice.getInitialState> }

export const {
  markAsInitialized,
  setOneTrustEnabled,
  updatePreferences,
  dismissConsentBanner,
  setConsentFlowCompleted,
  resetConsent,
} = oneTrustSlice.actions

export const oneTrustShowConsentBannerSelector = (state: Root) => state.oneTrust.showConsentBanner
export const oneTrustIsInitializedSelector = (state: Root) => state.oneTrust.isInitialized
export const oneTrustIsEnabledSelector = (state: Root) => state.oneTrust.isOneTrustEnabled
