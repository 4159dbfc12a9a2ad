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
import { userSlice } from './userSlice'

const reducers = combineSlices(
  coreSlice,
  devMenuSlice,
  networkSlice,
  persistedLocalDataSlice,
  playlistSlice,
  seriesDetailsSlice,
  seriesProgressSlice,
  sessionSlice,
  summarySlice,
  userSlice,
  onboardingSlice,
  forYouFeedSlice,
  forYouHistorySlice,
  oneTrustSlice,
  popupScheduleSlice,
)

export type RootState = ReturnType<typeof reducers>

/** Replaces this tab's whole state after another browser tab has changed the persisted state. */
export const stateChangedInOtherTab = createAction<RootState>('stateChangedInOtherTab')

export const sliceReducers = (state: RootState | undefined, action: UnknownAction) =>
  reducers(stateChangedInOtherTab.match(action) ? action.payload : state, action)
