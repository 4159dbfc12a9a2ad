import { combineSlices, configureStore, createListenerMiddleware, type UnknownAction } from '@reduxjs/toolkit'
import { persistState, restoreState } from './persistence'
import { coreSlice } from './slices/coreSlice'
import { devMenuSlice } from './slices/devMenuSlice'
import { forYouFeedSlice } from './slices/forYouFeedSlice'
import { forYouHistorySlice } from './slices/forYouHistorySlice'
import { networkSlice } from './slices/networkSlice'
import { onboardingSlice } from './slices/onboardingSlice'
import { oneTrustSlice } from './slices/oneTrustSlice'
import { persistedLocalDataSlice } from './slices/persistedLocalDataSlice'
import { playlistSlice } from './slices/playlistSlice'
import { popupScheduleSlice } from './slices/popupScheduleSlice'
import { seriesDetailsSlice } from './slices/seriesDetailsSlice'
import { seriesProgressSlice } from './slices/seriesProgressSlice'
import { sessionSlice } from './slices/sessionSlice'
import { summarySlice } from './slices/summarySlice'
import { clearStore, userSlice } from './slices/userSlice'
import { localStorage } from './storage/localStorage'

const sliceReducers = combineSlices(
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

const rootReducer = (state: RootState | undefined, action: UnknownAction) =>
  sliceReducers(clearStore.match(action) ? undefined : state, action)

const listenerMiddleware = createListenerMiddleware()

const restoredState = restoreState(rootReducer(undefined, { type: 'restore' }))

export const store = configureStore({
  reducer: rootReducer,
  preloadedState: {
    ...restoredState,
    // The last viewer sees what is kept of theirs while the identity provider is still being asked.
    user: { ...restoredState.user, userId: localStorage.get('viewerId') ?? '' },
  },
  // The state is frozen anyway, and some actions carry errors and functions on purpose.
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({ immutableCheck: false, serializableCheck: false }).prepend(
      listenerMiddleware.middleware,
    ),
})

export type AppDispatch = typeof store.dispatch

/** How other layers react to actions; gives a function that removes the listener. */
export const startAppListening = listenerMiddleware.startListening.withTypes<RootState, AppDispatch>()

export const storePersistor = persistState(store)
