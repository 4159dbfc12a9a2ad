export { CoverGrid } from './CoverGrid'
export { CoverImage } from './CoverImage'
export {
  addSeriesToContinueWatching,
  findFirstEpisodeInPlaylist,
  hasUserStartedSeries,
  refreshSeriesProgress,
} from './continueWatching'
export { EpisodesList } from './episodes/EpisodesList'
export { navigateToPlaylist, openPlayer } from './navigateToPlaylist'
export { PlayButton } from './PlayButton'
export { SeriesCover, useCoverGap } from './SeriesCover'
export { SummaryContent } from './SummaryContent'
export { shareSeries } from './shareSeries'
export { toSeriesId } from './toSeriesId'
export { isPlaceFounded, type SeriesProgressReport, updateSeriesProgress } from './updateSeriesProgress'
export { usePlayerMode } from './usePlayerMode'
export { fetchSeriesDetails, useSeriesDetails } from './useSeriesDetails'
