import { createSelector, createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { SeriesProgress } from '@/contract/records/progress'

type SeriesProgressState = Record<string, SeriesProgress>

const initialState: SeriesProgressState = {}

const createSeriesProgress = (): SeriesProgress => ({
  currentEpisodeId: -1,
  currentPosition: 0,
  currentDuration: 0,
  branchId: -1,
  branchName: '',
  isCompleted: false,
  updatedAt: new Date().toString(),
  isAutoUnlock: null,
  countdownExpiresAt: null,
})

/** Fields that are passed as undefined are also overwritten. */
function update(state: SeriesProgressState, seriesId: number, fields: Partial<SeriesProgress>) {
  state[seriesId] = { ...(state[seriesId] ?? createSeriesProgress()), ...fields }
}

export const seriesProgressSlice = createSlice({
  name: 'seriesProgress',
  initialState,
  reducers: {
    updateLocalSeriesProgress(
      state,
      {
        payload,
      }: PayloadAction<{ seriesId: number; seriesSlug: string; newProgress: Partial<SeriesProgress> }>,
    ) {
      update(state, payload.seriesId, payload.newProgress)
    },
    updateAutoUnlock(state, { payload }: PayloadAction<{ seriesId: number; isAutoUnlock: boolean | null }>) {
      const { seriesId, isAutoUnlock } = payload
      update(state, seriesId, { isAutoUnlock, autoUnlockChoice: undefined })
    },
    /** Call `updateAutoUnlock` when the service has stored this. */
    chooseAutoUnlock(state, { payload }: PayloadAction<{ seriesId: number; isOn: boolean }>) {
      update(state, payload.seriesId, { autoUnlockChoice: payload.isOn })
    },
    updateCountdownExpiresAt(
      state,
      { payload }: PayloadAction<{ seriesId: number; countdownExpiresAt: string | null }>,
    ) {
      update(state, payload.seriesId, { countdownExpiresAt: payload.countdownExpiresAt })
    },
    /** Stores which progress was sent, and how the service has responded. */
    updateReport(
      state,
      { payload: { seriesId, progress } }: PayloadAction<{ seriesId: number; progress: SeriesProgress }>,
    ) {
      state[seriesId] = progress
    },
    replaceLocalSeriesProgress: (_state, { payload }: PayloadAction<SeriesProgressState>) => payload,
    clear: () => initialState,
  },
})

type Root = { seriesProgress: ReturnType<typeof seriesProgressSlice.getInitialState> }

export const {
  updateLocalSeriesProgress,
  updateAutoUnlock,
  chooseAutoUnlock,
  updateCountdownExpiresAt,
  updateReport,
  replaceLocalSeriesProgress,
} = seriesProgressSlice.actions

/** Whether the auto-unlock checkbox is checked. Undefined if the viewer hasn't chosen yet. */
export function selectAutoUnlockChoice({ seriesProgress }: Root, seriesId: number) {
  const { autoUnlockChoice, isAutoUnlock } = seriesProgress[seriesId] ?? {}
  return autoUnlockChoice ?? isAutoUnlock ?? undefined
}

export const selectSeriesProgress = createSelector(
  (state: Root, seriesId: number) => state.seriesProgress[seriesId],
  (seriesProgressData) => ({ seriesProgressData }),
)
