export { sendEvent, updateUserProfile } from './messages'
