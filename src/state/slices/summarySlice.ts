import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

export type SummaryData = {
  slug: string
  title: string
  summary: string
  episodesCount: number
  coverUrl: string
}

export const summarySlice = createSlice({
  name: 'summary',
  initialState: {} as Record<string, SummaryData>,
  reducers: {
    /** Only the latest summary is kept. */
    setSummaryData: (_state, { payload }: PayloadAction<{ seriesId: number; data: SummaryData }>) => ({
      [payload.seriesId]: payload.data,
    }),
  },
})

export const { setSummaryData } = summarySlice.actions
