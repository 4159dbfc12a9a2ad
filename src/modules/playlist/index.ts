export { PlaylistScreen } from './PlaylistScreen'
