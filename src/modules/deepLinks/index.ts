export { handleAdjustDeeplink, handleDeeplinkUrl } from './handleDeeplink'
export { getRouteFromSchemeUrl, isInternalDeepLink } from './links'
export { setNotificationNavigatedToUrl } from './notificationUrl'
