export { EnableNotificationsGuide } from './EnableNotificationsGuide'
export { marketingChannelSubscribeStatus, useSubscribeToMarketingEmailsMutation } from './marketingEmails'
export { Notifications } from './Notifications'
export {
  askBeforeNextScreen,
  refreshPermissionAfterReturn,
  registerNotificationListeners,
  requestOrRefreshNotificationsPermission,
} from './requestOrRefreshNotificationsPermission'
