export { marketingChannelSubscribeStatus, useSubscribeToMarketingEmailsMutation } from './marketingEmails'
export { requestOrRefreshNotificationsPermission } from './requestOrRefreshNotificationsPermission'
