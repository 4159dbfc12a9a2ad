export { updateOverriddenTimeDeltaMS } from './clock/developerClock'
export { DevMenuStack } from './DevMenuStack'
export { ManuallySetUserIdWarning } from './ManuallySetUserIdWarning'
export {
  ContentBranchesScreen,
  DevDeveloperScreen,
  DevMenu,
  NavigationHistory,
  RateUsDebug,
  Restart,
  StorageInfo,
  StoreDevScreen,
  UnleashABTestScreen,
  UserInfo,
} from './screensOnDemand'
