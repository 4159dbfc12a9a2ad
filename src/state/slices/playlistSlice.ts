import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** `number` is the episode's position in the series, and 0 for the trailer. */
export type CurrentEpisode = { id: number; number: number }

export type PlayerMode = 'vertical-shorts' | 'movie-mode'

/** What the player shows of the series. If it contains a title, the player doesn't request the series' details. */
export type PlaylistSeriesInfo = {
  title?: string
  coverUrl?: string
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

type PlaylistState = {
  /** Has at most one entry, for the series that is open in the player. */
  currentEpisodeForSieries: Record<string, CurrentEpisode>
  playlistSeriesInfo: Record<string, PlaylistSeriesInfo>
  episodeIdBeingUnlocked?: number
  episodesUnlockedInCurrentSession: Record<string, true>
  /** The episodes whose price has changed before auto-unlock could pay it. Only a press may pay the new price. */
  episodesWithNewPrice: Record<string, true>
  /** The listed price of each episode at the first attempt to unlock it. Auto-unlock pays no other price. */
  firstPrices: Record<string, number>
  /** Setting one of these two signals to true makes the player pause or resume. The player then resets it to false. */
  episodePauseSignalSent?: boolean
  episodePlaySignalSent?: boolean
  autoPlayWhenPlayerComesIntoFocus?: boolean
  attemptedToNavigateToLockedEpisode: boolean
  playerModePerSeries: Record<string, PlayerMode | undefined>
}

const initialState: PlaylistState = {
  currentEpisodeForSieries: {},
  playlistSeriesInfo: {},
  episodesUnlockedInCurrentSession: {},
  episodesWithNewPrice: {},
  firstPrices: {},
  attemptedToNavigateToLockedEpisode: false,
  playerModePerSeries: {},
}

export const playlistSlice = createSlice({
  name: 'playlist',
  initialState,
  reducers: {
    setPlaylistSeriesInfo(state, { payload }: PayloadAction<PlaylistSeriesInfo & { seriesId: number }>) {
      const { seriesId, ...info } = payload
      state.playlistSeriesInfo[seriesId] = info
    },
    setCurrentEpisode(state, { payload }: PayloadAction<Record<string, CurrentEpisode>>) {
      state.currentEpisodeForSieries = payload
    },
    setEpisodeIdBeingUnlocked(state, { payload }: PayloadAction<number | undefined>) {
      state.episodeIdBeingUnlocked = payload
    },
    addEpisodeUnlockedInCurrentSession(state, { payload: episodeId }: PayloadAction<number>) {
      state.episodesUnlockedInCurrentSession[episodeId] = true
    },
    addEpisodeWithNewPrice(state, { payload: episodeId }: PayloadAction<number>) {
      state.episodesWithNewPrice[episodeId] = true
    },
    setFirstPrice(state, { payload }: PayloadAction<{ episodeId: number; cost: number }>) {
      state.firstPrices[payload.episodeId] = payload.cost
    },
    setSignalToPauseVideo(state, { payload }: PayloadAction<boolean>) {
      state.episodePauseSignalSent = payload
    },
    setEpisodePlaySignalSent(state, { payload }: PayloadAction<boolean>) {
      state.episodePlaySignalSent = payload
    },
    setAutoPlayWhenPlayerComesIntoFocus(state, { payload }: PayloadAction<boolean>) {
      state.autoPlayWhenPlayerComesIntoFocus = payload
    },
    setAttemptedToNavigateToLockedEpisode(state, { payload }: PayloadAction<boolean>) {
      state.attemptedToNavigateToLockedEpisode = payload
    },
    setPlayerMode(state, { payload }: PayloadAction<{ seriesId: number; playerMode: PlayerMode }>) {
      state.playerModePerSeries[payload.seriesId] = payload.playerMode
    },
    forgetPlayerMode(state, { payload: seriesId }: PayloadAction<number>) {
      delete state.playerModePerSeries[seriesId]
    },
  },
})

export const {
  setPlaylistSeriesInfo,
  setCurrentEpisode,
  setEpisodeIdBeingUnlocked,
  addEpisodeUnlockedInCurrentSession,
  addEpisodeWithNewPrice,
  setFirstPrice,
  setSignalToPauseVideo,
  setEpisodePlaySignalSent,
  setAutoPlayWhenPlayerComesIntoFocus,
  setAttemptedToNavigateToLockedEpisode,
  setPlayerMode,
  forgetPlayerMode,
} = playlistSlice.actions
