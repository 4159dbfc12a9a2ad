import { createEntityAdapter, createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { SeriesDetails } from '@/contract/records/series'

export const seriesDetailsAdapter = createEntityAdapter<SeriesDetails>()

export const seriesDetailsSlice = createSlice({
  name: 'seriesDetails',
  initialState: seriesDetailsAdapter.getInitialState(),
  reducers: {
    /** Has no effect if the series is already in the store. */
    updateSeries: seriesDetailsAdapter.addOne,
    /** Replaces all series in the store. If an id occurs twice, the first one wins. */
    updateAllSeries: (_state, { payload }: PayloadAction<SeriesDetails[]>) =>
      seriesDetailsAdapter.addMany(seriesDetailsAdapter.getInitialState(), payload),
  },
})

type Root = { seriesDetails: ReturnType<typeof seriesDetailsSlice.getInitialState> }

export const { updateSeries, updateAllSeries } = seriesDetailsSlice.actions

export const seriesDetailsSelectors = seriesDetailsAdapter.getSelectors((state: Root) => state.seriesDetails)
