import { configureStore, createListenerMiddleware, type UnknownAction } from '@reduxjs/toolkit'
import { persistConsent, restoreConsent } from './consentPersistence'
import { getDataOwnerId } from './dataOwner'
import { persistState, restoreState } from './persistence'
import { type RootState, sliceReducers } from './slices'
import { clearStore } from './slices/userSlice'
import { localStorage } from './storage/localStorage'

const rootReducer = (state: RootState | undefined, action: UnknownAction) =>
  sliceReducers(clearStore.match(action) ? undefined : state, action)

const listenerMiddleware = createListenerMiddleware()

const restoredState = restoreState(rootReducer(undefined, { type: 'restore' }))

export const store = configureStore({
  reducer: rootReducer,
  preloadedState: {
    ...restoredState,
    oneTrust: restoreConsent(restoredState.oneTrust),
    // Restore the last viewer, whose cached data can be shown before the sign-in provider has responded.
    user: {
      ...restoredState.user,
      userId: getDataOwnerId(),
      providerData: (localStorage.get('viewerProviders') ?? []).map((providerId) => ({ providerId })),
    },
  },
  // Turns off Redux Toolkit's development checks: some actions contain errors or functions on purpose.
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({ immutableCheck: false, serializableCheck: false }).prepend(
      listenerMiddleware.middleware,
    ),
})

export type { RootState } from './slices'
export type AppDispatch = typeof store.dispatch

/** Lets features react to actions. Returns a function that removes the listener. */
export const startAppListening = listenerMiddleware.startListening.withTypes<RootState, AppDispatch>()

export const storePersistor = persistState(store)
persistConsent(store)
