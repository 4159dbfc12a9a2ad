export { useAuthStateChangedHandler } from './authState/useAuthStateChangedHandler'
export { DbUserMetadataUpdater } from './DbUserMetadataUpdater'
