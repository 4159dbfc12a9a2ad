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
export {
  expireOldProgress,
  flushProgress,
  refreshSeriesProgress,
  sendMissedProgress,
  sendWaitingProgress,
  syncProgress,
} from './progress/refreshSeriesProgress'
export { isSamePoint } from './progress/resumePoint'
export type { ProgressEventType } from './progress/sendProgress'
export { updateSeriesProgress } from './progress/updateSeriesProgress'
export { SeriesCover, useCoverGap } from './SeriesCover'
export { SummaryContent } from './SummaryContent'
export { shareSeries } from './shareSeries'
export { toSeriesId } from './toSeriesId'
export { usePlayerMode } from './usePlayerMode'
export { fetchSeriesDetails, useSeriesDetails } from './useSeriesDetails'
