import { createSelector, createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { sessionSlice } from './sessionSlice'

export const popupTypeLiterals = ['informationUrgent', 'marketing', 'informationNormal'] as const

export type PopupItem = {
  id: string
  type: (typeof popupTypeLiterals)[number]
  createdAtMs: number
  navigationData: { route: string; params: Record<string, string> }
  timesToShow: number
  showAfterTimestampMs: number
  /** Measured from the last time that any popup was shown. */
  minTimeSinceLastPopupMs?: number
  /** Measured from the last time that this popup was shown. */
  minTimeBetweenShowsMs: number
  history: { timesShown: number; lastShownAtMs?: number }
}

type PopupScheduleState = {
  popupItems: Record<string, PopupItem>
  lastPopupShownAtMs?: number
  /** A lock: no popup is shown while it is true. */
  isEvaluating: boolean
}

const initialState: PopupScheduleState = { popupItems: {}, isEvaluating: false }

export const popupScheduleSlice = createSlice({
  name: 'popupSchedule',
  initialState,
  reducers: {
    schedulePopup({ popupItems }, { payload }: PayloadAction<Omit<PopupItem, 'history'>>) {
      popupItems[payload.id] = { ...payload, history: { timesShown: 0 } }
    },
    removePopupsByIds({ popupItems }, { payload }: PayloadAction<{ ids: string[] }>) {
      for (const id of payload.ids) delete popupItems[id]
    },
    addItemViewHistory(state, { payload }: PayloadAction<{ id: string }>) {
      const item = state.popupItems[payload.id]
      if (!item) return
      const now = Date.now()
      item.history = { timesShown: item.history.timesShown + 1, lastShownAtMs: now }
      state.lastPopupShownAtMs = now
    },
    setIsEvaluating(state, { payload }: PayloadAction<boolean>) {
      state.isEvaluating = payload
    },
    clear: () => initialState,
  },
})

type Root = { popupSchedule: ReturnType<typeof popupScheduleSlice.getInitialState> } & {
  session: ReturnType<typeof sessionSlice.getInitialState>
}

export const popupScheduleActions = popupScheduleSlice.actions

export const popupHandlerSelector = createSelector(
  (state: Root) => state.popupSchedule,
  (state: Root) => state.session.currentScreen,
  (state: Root) => state.session.isIterableInAppMessageVisible,
  (schedule, currentScreen, isIterableInAppMessageVisible) => ({
    ...schedule,
    currentScreen,
    isIterableInAppMessageVisible,
  }),
)
