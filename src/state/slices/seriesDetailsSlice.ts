import { createEntityAdapter, createSlice } from '@reduxjs/toolkit'
import type { SeriesDetails } from '@/contract/records/series'
import type { RootState } from '../store'

export const seriesDetailsAdapter = createEntityAdapter<SeriesDetails>()

/** Series already fetched in this run. */
export const seriesDetailsSlice = createSlice({
  name: 'seriesDetails',
  initialState: seriesDetailsAdapter.getInitialState(),
  reducers: {
    /** Never replaces a series that is held already. */
    updateSeries: seriesDetailsAdapter.addOne,
    updateAllSeries: seriesDetailsAdapter.setAll,
  },
})

export const { updateSeries, updateAllSeries } = seriesDetailsSlice.actions

export const seriesDetailsSelectors = seriesDetailsAdapter.getSelectors(
  (state: RootState) => state.seriesDetails,
)
