export { extractUserFromFirebaseUser } from './authState/extractUserFromFirebaseUser'
export { useAuthStateChangedHandler } from './authState/useAuthStateChangedHandler'
export { DbUserMetadataUpdater } from './DbUserMetadataUpdater'
export { sendEmailVerification } from './sendEmailVerification'
