export { PlaylistScreen } from './PlaylistScreen'
export { PreparedEpisode } from './PreparedEpisode'
