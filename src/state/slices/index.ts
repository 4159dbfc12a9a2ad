import { combineSlices } from '@reduxjs/toolkit'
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

export const sliceReducers = combineSlices(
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

export type RootState = ReturnType<typeof sliceReducers>
