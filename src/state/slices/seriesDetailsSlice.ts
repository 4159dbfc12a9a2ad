import { createEntityAdapter, createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { SeriesDetails } from '@/contract/records/series'

export const seriesDetailsAdapter = createEntityAdapter<SeriesDetails>()

/** Series already fetched in this run. */
export const seriesDetailsSlice = createSlice({
  name: 'seriesDetails',
  initialState: seriesDetailsAdapter.getInitialState(),
  reducers: {
    /** Never replaces a series that is held already. */
    updateSeries: seriesDetailsAdapter.addOne,
    /** Of several with one id the first is held. */
    updateAllSeries: (_state, { payload }: PayloadAction<SeriesDetails[]>) =>
      seriesDetailsAdapter.addMany(seriesDetailsAdapter.getInitialState(), payload),
  },
})

type Root = { seriesDetails: ReturnType<typeof seriesDetailsSlice.getInitialState> }

export const { updateSeries, updateAllSeries } = seriesDetailsSlice.actions

export const seriesDetailsSelectors = seriesDetailsAdapter.getSelectors((state: Root) => state.seriesDetails)
