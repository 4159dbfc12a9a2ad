import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { ForYouFeedEntry } from '@/contract/records/forYou'
import { setLanguage } from './persistedLocalDataSlice'

type ForYouFeedState = {
  /** The clip in view. `isPlaying` is false while the tab is out of focus or hidden behind a modal. */
  currentVideo: { key: string; isPlaying?: boolean }
  feed: ForYouFeedEntry[]
}

const initialState: ForYouFeedState = { currentVideo: { key: 'unknown', isPlaying: false }, feed: [] }

export const forYouFeedSlice = createSlice({
  name: 'forYouFeed',
  initialState,
  reducers: {
    setCurrentVideo(state, { payload }: PayloadAction<ForYouFeedState['currentVideo']>) {
      state.currentVideo = payload
    },
    addBatchToFeed(state, { payload }: PayloadAction<ForYouFeedEntry[]>) {
      state.feed.push(...payload)
    },
  },
  extraReducers: (builder) => void builder.addCase(setLanguage, () => initialState),
})

export const forYouFeedActions = forYouFeedSlice.actions
