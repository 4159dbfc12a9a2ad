export { branchInitializer } from './branch/branchInitializer'
export { DeepLinkListener } from './DeepLinkListener'
export { DeepLinkNavigation } from './DeepLinkNavigation'
export { getDestination } from './destination'
export { handleAdjustDeeplink, handleDeeplinkUrl, registerDeepLinkListeners } from './handleDeeplink'
export {
  extractPathAndParams,
  getRouteFromSchemeUrl,
  isAdjustDeeplink,
  isInternalDeepLink,
  isIterableLink,
  readQuery,
} from './links'
export { setNotificationNavigatedToUrl } from './notificationUrl'
export { openDestination, openDestinationOnTabs } from './openDestination'
export { wasLeftInPlayer } from './player'
export { replaceOnboardingWithHome } from './prepareStack'
