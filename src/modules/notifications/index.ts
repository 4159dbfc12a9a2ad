export { requestOrRefreshNotificationsPermission } from './requestOrRefreshNotificationsPermission'
