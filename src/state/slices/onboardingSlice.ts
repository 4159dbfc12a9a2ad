import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import { localStorage } from '../storage/localStorage'

type OnboardingState = {
  didCompleteOnboarding: boolean
  /** True if the client of the flag service has ever started on this device. */
  hasUnleashStarted: boolean
  genreSelected?: string
}

const initialState: OnboardingState = {
  didCompleteOnboarding: localStorage.get('didCompleteOnboarding') ?? false,
  hasUnleashStarted: false,
}

export const onboardingSlice = createSlice({
  name: 'onboarding',
  initialState,
  reducers: {
    setOnboardingFinished(state) {
      state.didCompleteOnboarding = true
    },
    setGenreSelection(state, { payload }: PayloadAction<string>) {
      state.genreSelected = payload
    },
    unleashStarted(state) {
      state.hasUnleashStarted = true
    },
  },
})

type Root = { onboarding: ReturnType<typeof onboardingSlice.getInitialState> }

export const { setOnboardingFinished, setGenreSelection, unleashStarted } = onboardingSlice.actions

export const selectOnboarding = (state: Root) => state.onboarding
