export { CoverGrid } from './CoverGrid'
export { CoverImage } from './CoverImage'
export {
  addSeriesToContinueWatching,
  findFirstEpisodeInPlaylist,
  hasUserStartedSeries,
} from './continueWatching'
export { EpisodesList } from './episodes/EpisodesList'
export { navigateToPlaylist, openPlayer } from './navigateToPlaylist'
export { PlayButton } from './PlayButton'
export { followPlace, isSamePlace } from './place'
export {
  askForProgress,
  recheckProgress,
  refreshSeriesProgress,
  sendMissedProgress,
} from './refreshSeriesProgress'
export { SeriesCover, useCoverGap } from './SeriesCover'
export { SummaryContent } from './SummaryContent'
export { shareSeries } from './shareSeries'
export { toSeriesId } from './toSeriesId'
export { updateSeriesProgress } from './updateSeriesProgress'
export { usePlayerMode } from './usePlayerMode'
export { fetchSeriesDetails, useSeriesDetails } from './useSeriesDetails'
