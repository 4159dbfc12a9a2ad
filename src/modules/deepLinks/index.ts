export { branchInitializer } from './branch/branchInitializer'
export { DeepLinkListener } from './DeepLinkListener'
export { DeepLinkNavigation } from './DeepLinkNavigation'
export { handleAdjustDeeplink, handleDeeplinkUrl } from './handleDeeplink'
export {
  extractPathAndParams,
  getRouteFromSchemeUrl,
  isAdjustDeeplink,
  isInternalDeepLink,
  isIterableLink,
  readQuery,
  toRoute,
} from './links'
export { setNotificationNavigatedToUrl } from './notificationUrl'
export { dismissAllScreens } from './prepareStack'
