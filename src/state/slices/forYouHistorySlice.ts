import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** Ids of the clips that were added to the feed, by series id. */
type ForYouHistoryState = { viewedItems: Record<string, number[]> }

const initialState: ForYouHistoryState = { viewedItems: {} }

export const forYouHistorySlice = createSlice({
  name: 'forYouHistory',
  initialState,
  reducers: {
    batchSetViewedItems({ viewedItems }, { payload }: PayloadAction<{ seriesId: number; itemId: number }[]>) {
      for (const { seriesId, itemId } of payload) {
        viewedItems[seriesId] = [...(viewedItems[seriesId] ?? []), itemId]
      }
    },
    clearViewsForSeries({ viewedItems }, { payload }: PayloadAction<{ seriesId: number }>) {
      delete viewedItems[payload.seriesId]
    },
  },
})

export const forYouHistoryActions = forYouHistorySlice.actions
