import { combineSlices, createAction, type UnknownAction } from '@reduxjs/toolkit'
import { coreSlice } from './coreSlice'
import { devMenuSlice } from './devMenuSlice'
import { forYouFeedSlice } from './forYouFeedSlice'
import { forYouHistorySlice } from './forYouHistorySlice'
import { networkSlice } from './networkSlice'
import { onboardingSlice } from './onboardingSlice'
import { oneTrustSlice } from './oneTrustSlice'
import { persistedLocalDataSlice } from './persistedLocalDataSlice'
import { playlistSlice } from './playlistSlice'
import { popupScheduleSlice } from './popupScheduleSlice'
import { seriesDetailsSlice } from './seriesDetailsSlice'
import { seriesProgressSlice } from './seriesProgressSlice'
import { sessionSlice } from './sessionSlice'
import { summarySlice } from './summarySlice'
import { userSlice, viewerChanged } from './userSlice'

/** Reset when the viewer changes. */
const viewerSlices = [
  forYouFeedSlice,
  forYouHistorySlice,
  playlistSlice,
  popupScheduleSlice,
  // Contains covers that depend on the viewer's A/B tests.
  seriesDetailsSlice,
  seriesProgressSlice,
  summarySlice,
] as const

const reducers = combineSlices(
  ...viewerSlices,
  // Kept when the viewer changes, except for the fields that these slices reset themselves.
  coreSlice,
  devMenuSlice,
  networkSlice,
  onboardingSlice,
  oneTrustSlice,
  persistedLocalDataSlice,
  sessionSlice,
  userSlice,
)

export type RootState = ReturnType<typeof reducers>

/** Replaces this tab's whole state after another browser tab has changed the persisted state. */
export const stateChangedInOtherTab = createAction<RootState>('stateChangedInOtherTab')

const initialViewerState = Object.fromEntries(
  viewerSlices.map(({ name, getInitialState }) => [name, getInitialState()]),
)

export function sliceReducers(state: RootState | undefined, action: UnknownAction) {
  if (stateChangedInOtherTab.match(action)) return reducers(action.payload, action)
  if (state && viewerChanged.match(action)) {
    const { genreSelected: _, ...others } = state.onboarding
    // An anonymous viewer who logs in keeps the genre that they have chosen.
    const onboarding = state.user.providerData.length === 0 ? state.onboarding : others
    return reducers({ ...state, ...initialViewerState, onboarding }, action)
  }
  return reducers(state, action)
}
