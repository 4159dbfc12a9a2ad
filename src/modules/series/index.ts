export {
  addSeriesToContinueWatching,
  findFirstEpisodeInPlaylist,
  hasUserStartedSeries,
  refreshSeriesProgress,
} from './continueWatching'
export { navigateToPlaylist } from './navigateToPlaylist'
export { type SeriesProgressReport, updateSeriesProgress } from './updateSeriesProgress'
export { usePlayerMode } from './usePlayerMode'
export { useSeriesDetails } from './useSeriesDetails'
