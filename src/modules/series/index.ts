export { CoverGrid } from './CoverGrid'
export { CoverImage } from './CoverImage'
export { EpisodesList } from './episodes/EpisodesList'
export { navigateToPlaylist, openPlayer } from './navigateToPlaylist'
export { PlayButton } from './PlayButton'
export {
  addSeriesToContinueWatching,
  findFirstEpisodeInPlaylist,
  hasUserStartedSeries,
} from './progress/continueWatching'
export { hasPassed, isSamePoint } from './progress/resumePoint'
export { saveAutoUnlockOff } from './progress/saveAutoUnlockOff'
export { expireOldProgress } from './progress/storeResponse'
export {
  flushProgress,
  refreshSeriesProgress,
  resumeSync,
  sendUnsentProgress,
  syncProgress,
} from './progress/syncProgress'
export { type SeriesProgressReport, updateSeriesProgress } from './progress/updateSeriesProgress'
export { SeriesCover, useCoverGap } from './SeriesCover'
export { SummaryContent } from './SummaryContent'
export { shareSeries } from './shareSeries'
export { toSeriesId } from './toSeriesId'
export { usePlayerMode } from './usePlayerMode'
export { fetchSeriesDetails, useSeriesDetails } from './useSeriesDetails'
