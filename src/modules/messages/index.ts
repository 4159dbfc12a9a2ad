export { handleCrmLink } from './handleCrmLink'
export { InAppMessageModal } from './inApp/InAppMessageModal'
export { NotificationsHandlers } from './NotificationsHandlers'
export { preparePushes } from './preparePushes'
