export { IterableActivityUpdater } from './IterableActivityUpdater'
export { IterableInit } from './IterableInit'
export {
  fetchInAppMessages,
  type InAppMessage,
  inAppConsume,
  trackInAppClick,
  trackInAppClose,
  trackInAppOpen,
} from './iterableApi'
export { iterableInitializer } from './iterableInitializer'
export { sendEvent, updateUserProfile } from './sendToCrm'
