export { EpisodePreloader } from './EpisodePreloader'
export { PlaylistScreen } from './PlaylistScreen'
