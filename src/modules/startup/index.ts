export { ErrorScreen } from './ErrorScreen'
export { RootLayout } from './RootLayout'
export { TopLevelAppIndex } from './TopLevelAppIndex'
export { TabLayout } from './tabs/TabLayout'
